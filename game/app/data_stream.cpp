/*
 * Stores values as raw bytes in a growing buffer, with a parallel array that holds the kind of
 * value beginning at each byte. Writing and reading share one cursor, so a stream that has just
 * been written must be rewound before it is read. Numbers take four bytes and truths one; texts
 * and nested streams follow a four-byte length. The bounds checks rely on the cursor being at most
 * the length, and the length at most the capacity.
 */
#include "game/app/data_stream.h"

#include <algorithm>

#include "engine/base/log.h"

bool DataStream::StreamInfo::IsHostLittleEndian() {
  static const int one = 1;
  return *reinterpret_cast<const unsigned char*>(&one) == 1;
}

DataStream::DataStream(int capacity) {
  Allocate(std::max(capacity, 0));
}

// The bytes stay the caller's: they are not freed here and must outlive the stream. Without kinds,
// reads from it are not checked.
DataStream::DataStream(unsigned char* data, int size)
    : buffer_(data), capacity_(size), length_(size), readOnly_(true) {}

// The copy gets its own buffer even when the other stream only refers to foreign bytes, and may be
// writable although the other is not. It starts with no misreads.
DataStream::DataStream(const DataStream& other, bool readOnly)
    : length_(other.length_), cursor_(other.cursor_), info_(other.info_), readOnly_(readOnly) {
  Allocate(other.capacity_);
  CopyFrom(other);
}

DataStream& DataStream::operator=(const DataStream& other) {
  if (this == &other) return *this;
  Free();
  length_ = other.length_;
  cursor_ = other.cursor_;
  info_ = other.info_;
  readOnly_ = other.readOnly_;
  Allocate(other.capacity_);
  CopyFrom(other);
  return *this;
}

void DataStream::CopyFrom(const DataStream& other) {
  if (length_ == 0) return;
  std::memcpy(buffer_, other.buffer_, length_);
  if (other.kinds_) std::memcpy(kinds_, other.kinds_, length_);
}

DataStream::~DataStream() {
  Free();
}

// One block holds capacity bytes and then as many kinds. At a capacity of 100 the inline array is
// used and the kinds begin at index 100. Since buffer_ may point into the object itself, a copy
// must come through here and not take over the pointer.
void DataStream::Allocate(int capacity) {
  capacity_ = capacity;
  ownsBuffer_ = capacity > kInlineCapacity;
  buffer_ = ownsBuffer_ ? new unsigned char[2 * static_cast<size_t>(capacity)] : inline_.data();
  kinds_ = buffer_ + capacity;
  std::memset(kinds_, kAnything, capacity);
}

void DataStream::Free() {
  if (ownsBuffer_) delete[] buffer_;
  ownsBuffer_ = false;
}

void DataStream::Grow(unsigned size) {
  // Grows by at least 128: with capacity 128 and length 120, a write of 20 gives 256, and one of
  // 200 gives 320.
  const int capacity = std::max<int>(length_ + size, capacity_ + 128);
  auto* larger = new unsigned char[2 * static_cast<size_t>(capacity)];
  std::memcpy(larger, buffer_, length_);
  std::memset(larger + capacity, kAnything, capacity);
  // The old kinds lie in the old block, so they have to be copied before Free.
  std::memcpy(larger + capacity, kinds_, length_);
  Free();
  buffer_ = larger;
  kinds_ = larger + capacity;
  capacity_ = capacity;
  ownsBuffer_ = true;
}

void DataStream::WriteRawBuffer(const void* data, unsigned size) {
  unsigned char* room = GetRawBufferForWriting(size);
  if (room && size > 0) std::memcpy(room, data, size);
}

// Advances the cursor over the room as if it were already filled. The pointer holds only until the
// buffer grows or is replaced.
unsigned char* DataStream::GetRawBufferForWriting(unsigned size) {
  if (readOnly_) return nullptr;
  if (static_cast<unsigned>(capacity_ - length_) < size) Grow(size);
  unsigned char* room = buffer_ + cursor_;
  // Wipes the marks of overwritten values; this is why callers set their own mark after writing.
  std::memset(kinds_ + cursor_, kAnything, size);
  cursor_ += size;
  length_ = std::max(length_, cursor_);
  return room;
}

bool DataStream::MustReverse() const {
  return info_.byteOrder == (StreamInfo::IsHostLittleEndian() ? 0 : 1);
}

void DataStream::WriteNumber(const void* fourBytes, Kind kind) {
  unsigned char bytes[4];
  std::memcpy(bytes, fourBytes, 4);
  if (MustReverse()) std::reverse(bytes, bytes + 4);
  // Kept as an index, because the write moves the cursor and may move the buffer.
  const int position = cursor_;
  WriteRawBuffer(bytes, 4);
  Mark(position, kind);
}

void DataStream::ReadNumber(void* fourBytes, Kind kind) const {
  unsigned char bytes[4];
  if (length_ - cursor_ < 4) return;
  Check(kind);
  ReadRawBuffer(bytes, 4);
  if (MustReverse()) std::reverse(bytes, bytes + 4);
  std::memcpy(fourBytes, bytes, 4);
}

void DataStream::Mark(int position, Kind kind) {
  if (!readOnly_ && kinds_) kinds_[position] = kind;
}

// Only logs and counts; the read goes on regardless. Just the first byte of a value is marked, so
// a read that starts in the middle of one goes unreported.
void DataStream::Check(Kind kind) const {
  const int written = kinds_ && cursor_ < length_ ? kinds_[cursor_] : int{kAnything};
  if (written == kAnything || written == kind) return;
  // Indexed by Kind, so the order must match that enumeration.
  static const char* const names[] = {"", "number", "fraction", "truth", "text", "stream"};
  engine::LogProblem("The %s at byte %d of a message was read as a %s", names[written], cursor_, names[kind]);
  ++misreads_;
}

void DataStream::Write(bool value) {
  const unsigned char byte = value ? 1 : 0;
  const int position = cursor_;
  WriteRawBuffer(&byte, 1);
  Mark(position, kTruth);
}

// "abc" takes 7 bytes: the length 3, then the characters without a terminator.
void DataStream::Write(const std::string& text) {
  const int size = static_cast<int>(text.size());
  WriteNumber(&size, kText);
  WriteRawBuffer(text.data(), text.size());
}

void DataStream::Write(const DataStream& nested) {
  if (readOnly_) return;
  WriteNumber(&nested.length_, kStream);
  Write(nested, 0, nested.length_);
}

void DataStream::Write(const DataStream& other, unsigned position, unsigned size) {
  // Without this return the other stream would be locked although nothing was copied from it.
  if (readOnly_) return;
  WriteBytes(other, position, size);
  other.readOnly_ = true;
}

// Takes the kinds along, so values inside a nested stream are still checked after embedding and
// extraction. Unlike Write, it leaves the source writable.
void DataStream::WriteBytes(const DataStream& other, unsigned position, unsigned size) {
  const int start = cursor_;
  WriteRawBuffer(other.buffer_ + position, size);
  if (size > 0 && !readOnly_ && other.kinds_) std::memcpy(kinds_ + start, other.kinds_ + position, size);
}

bool DataStream::WriteAt(unsigned position, const void* data, unsigned size) {
  // The size is tested first, as the unsigned difference would otherwise wrap around.
  if (readOnly_ || size > static_cast<unsigned>(capacity_) || position > capacity_ - size) return false;
  if (!Seek(position)) return false;
  WriteRawBuffer(data, size);
  return true;
}

void DataStream::Read(bool& value) const {
  unsigned char byte = 0;
  Check(kTruth);
  ReadRawBuffer(&byte, 1);
  value = byte != 0;
}

void DataStream::Read(std::string& text) const {
  int size = 0;
  ReadNumber(&size, kText);
  text.clear();
  if (size <= 0 || size > length_ - cursor_) return;
  const char* start = reinterpret_cast<const char*>(buffer_) + cursor_;
  // The text ends at the first zero byte, but the cursor passes the full stored length.
  text.assign(start, strnlen(start, size));
  cursor_ += size;
}

void DataStream::Read(DataStream& target) const {
  if (length_ - cursor_ < 4) return;
  int size = 0;
  ReadNumber(&size, kStream);
  if (size < 0 || size > length_ - cursor_) return;
  // Goes in at the target's cursor, which is then rewound so that the target can be read at once.
  target.WriteBytes(*this, cursor_, size);
  cursor_ += size;
  target.cursor_ = 0;
}

// The argument only names the kind to pass over; a nested stream of 12 bytes moves the cursor by
// 16.
void DataStream::Skip(const DataStream&) const {
  int size = 0;
  ReadNumber(&size, kStream);
  if (size > 0 && size <= length_ - cursor_) cursor_ += size;
}

void DataStream::ReadRawBuffer(void* data, unsigned size) const {
  // All or nothing: when too few bytes are left, neither the data nor the cursor changes.
  if (size == 0 || size > static_cast<unsigned>(length_ - cursor_)) return;
  std::memcpy(data, buffer_ + cursor_, size);
  cursor_ += size;
}

bool DataStream::ReadAt(unsigned position, void* data, unsigned size) const {
  if (size > static_cast<unsigned>(capacity_) || position > capacity_ - size) return false;
  if (!Seek(position)) return false;
  ReadRawBuffer(data, size);
  return true;
}

bool DataStream::Seek(unsigned position) const {
  // The position just behind the last byte is allowed, which is where appending continues.
  if (position > static_cast<unsigned>(length_)) return false;
  cursor_ = position;
  return true;
}

void DataStream::SetRawBufferSize(unsigned size) {
  length_ = std::min<int>(size, capacity_);
  cursor_ = length_;
}
