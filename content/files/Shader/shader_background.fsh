// Darkens the sky for the last chance, and blackens it while time stands almost still.
precision mediump float;
uniform sampler2D u_texture;
uniform float darken_progress;            // 0 to 1: how far towards the darkened colour
uniform float darkened_color_multiplier;  // what is left of the colour there
uniform float black_t;                    // 0 to 1: how far towards black
varying lowp vec4 v_color;
varying mediump vec2 v_texCoord;

void main() {
  vec4 color = v_color * texture2D(u_texture, v_texCoord);  // premultiplied
  color.rgb *= mix(1.0, darkened_color_multiplier, darken_progress) * (1.0 - black_t);
  gl_FragColor = color;
}
