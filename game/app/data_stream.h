#pragma once

#include <array>
#include <cstdint>
#include <cstring>
#include <string>
#include <type_traits>

// The payload of a message inside the game: values are written one after another and read back in the same
// order. The bytes carry neither types nor names, and never leave the process. Beside them the stream
// remembers what each value was written as, and reports who reads it as something else.
class DataStream {
 public:
  struct StreamInfo {
    int byteOrder = 1;  // 1 little-endian, 0 big-endian
    static bool IsHostLittleEndian();
  };

  explicit DataStream(int capacity = kInlineCapacity);
  DataStream(unsigned char* data, int size);  // read-only over foreign bytes
  DataStream(const DataStream& other, bool readOnly);
  DataStream(const DataStream& other) : DataStream(other, other.readOnly_) {}
  DataStream& operator=(const DataStream& other);
  virtual ~DataStream();

  // -- Writing. A read-only stream ignores it; a stream embedded in another becomes read-only.
  void Write(int value) { WriteNumber(&value, kNumber); }
  void Write(bool value);
  template <class T>
  requires(std::is_enum_v<T> || std::is_same_v<T, float>) void Write(T value) {
    static_assert(sizeof(T) == 4);
    WriteNumber(&value, std::is_enum_v<T> ? kNumber : kFraction);
  }
  void Write(const std::string& text);
  void Write(const char* text) { Write(std::string(text)); }
  void Write(const DataStream& nested);
  void Write(const DataStream& other, unsigned position, unsigned size);
  void WriteRawBuffer(const void* data, unsigned size);
  unsigned char* GetRawBufferForWriting(unsigned size);  // to be filled by the caller; none when read-only
  bool WriteAt(unsigned position, const void* data, unsigned size);

  // -- Reading. Only the cursor moves; past the end a value stays as it was.
  void Read(int& value) const { ReadNumber(&value, kNumber); }
  void Read(bool& value) const;
  template <class T>
  requires(std::is_enum_v<T> || std::is_same_v<T, float>) void Read(T& value) const {
    static_assert(sizeof(T) == 4);
    ReadNumber(&value, std::is_enum_v<T> ? kNumber : kFraction);
  }
  void Read(std::string& text) const;
  void Read(DataStream& target) const;
  // The next value of this kind; 0, false or "" past the end.
  template <class T>
  T Take() const {
    T value{};
    Read(value);
    return value;
  }
  void Skip(const DataStream&) const;  // passes over a nested stream
  void ReadRawBuffer(void* data, unsigned size) const;
  bool ReadAt(unsigned position, void* data, unsigned size) const;
  const unsigned char* GetRawBufferForReading() const { return buffer_; }
  // How often a value was read as something else.
  int CountMisreads() const { return misreads_; }

  // -- The cursor
  bool Seek(unsigned position) const;
  void Rewind() const { cursor_ = 0; }
  void SetRawBufferSize(unsigned size);
  int GetLength() const { return length_; }
  int GetCapacity() const { return capacity_; }
  int GetCursor() const { return cursor_; }

 private:
  static constexpr int kInlineCapacity = 128;
  // What begins at a byte. Numbers and enumerations are the same.
  enum Kind : unsigned char { kAnything, kNumber, kFraction, kTruth, kText, kStream };

  bool MustReverse() const;
  void WriteNumber(const void* fourBytes, Kind kind);
  void ReadNumber(void* fourBytes, Kind kind) const;
  void WriteBytes(const DataStream& other, unsigned position, unsigned size);
  void Mark(int position, Kind kind);
  void Check(Kind kind) const;
  void CopyFrom(const DataStream& other);
  void Grow(unsigned size);
  void Allocate(int capacity);
  void Free();

  // Payloads are small: those of up to 128 bytes live in the stream itself. The kinds stand behind the bytes.
  std::array<unsigned char, 2 * kInlineCapacity> inline_;
  unsigned char* buffer_ = nullptr;
  unsigned char* kinds_ = nullptr;  // none for foreign bytes
  int capacity_ = 0;
  int length_ = 0;
  mutable int cursor_ = 0;
  mutable int misreads_ = 0;
  StreamInfo info_;
  mutable bool readOnly_ = false;
  bool ownsBuffer_ = false;
};
