package com.morvane.common;

import java.io.IOException;
import java.io.Reader;
import java.io.Writer;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.util.Properties;

/** What the phone's own services remember between two runs. */
public final class DeviceStore {
  private static final Path FILE = Path.of(System.getProperty("vantor.folder", "."), "phone.properties");
  private static final Properties VALUES = load();

  private DeviceStore() {}

  public static synchronized String get(String key) {
    return VALUES.getProperty(key, "");
  }

  public static synchronized void set(String key, String value) {
    VALUES.setProperty(key, value);
    Path aside = FILE.resolveSibling(FILE.getFileName() + ".new"); // a paid purchase must outlive a crash
    try {
      try (Writer writer = Files.newBufferedWriter(aside)) {
        VALUES.store(writer, null);
      }
      Files.move(aside, FILE, StandardCopyOption.REPLACE_EXISTING, StandardCopyOption.ATOMIC_MOVE);
    } catch (IOException e) {
      System.err.println("Can't keep what the phone remembers: " + e.getMessage());
    }
  }

  /** Whether the phone's owner closes the stores instead of paying. Tests set it. */
  public static boolean declinesPayments() {
    return !get("declines_payments").isEmpty();
  }

  private static Properties load() {
    Properties values = new Properties();
    if (Files.exists(FILE)) {
      try (Reader reader = Files.newBufferedReader(FILE)) {
        values.load(reader);
      } catch (IOException e) {
        System.err.println("Can't read what the phone remembers: " + e.getMessage());
      }
    }
    return values;
  }
}
