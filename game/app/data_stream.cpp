#include "game/app/data_stream.h"

#include <algorithm>

bool DataStream::StreamInfo::IsHostLittleEndian() {
  static const int one = 1;
  return *reinterpret_cast<const unsigned char*>(&one) == 1;
}

DataStream::DataStream(int capacity) {
  Allocate(std::max(capacity, 0));
}

DataStream::DataStream(unsigned char* data, int size)
    : buffer_(data), capacity_(size), length_(size), readOnly_(true) {}

DataStream::DataStream(const DataStream& other, bool readOnly)
    : length_(other.length_), cursor_(other.cursor_), info_(other.info_), readOnly_(readOnly) {
  Allocate(other.capacity_);
  if (length_ > 0) std::memcpy(buffer_, other.buffer_, length_);
}

DataStream& DataStream::operator=(const DataStream& other) {
  if (this == &other) return *this;
  Free();
  length_ = other.length_;
  cursor_ = other.cursor_;
  info_ = other.info_;
  readOnly_ = other.readOnly_;
  Allocate(other.capacity_);
  if (length_ > 0) std::memcpy(buffer_, other.buffer_, length_);
  return *this;
}

DataStream::~DataStream() {
  Free();
}

void DataStream::Allocate(int capacity) {
  capacity_ = capacity;
  ownsBuffer_ = capacity > kInlineCapacity;
  buffer_ = ownsBuffer_ ? new unsigned char[capacity] : inline_.data();
}

void DataStream::Free() {
  if (ownsBuffer_) delete[] buffer_;
  ownsBuffer_ = false;
}

void DataStream::Grow(unsigned size) {
  unsigned char* old = buffer_;
  bool ownedOld = ownsBuffer_;
  Allocate(std::max<int>(length_ + size, capacity_ + 128));
  if (old != buffer_) std::memcpy(buffer_, old, length_);
  if (ownedOld) delete[] old;
}

void DataStream::WriteRawBuffer(const void* data, unsigned size) {
  unsigned char* room = GetRawBufferForWriting(size);
  if (room && size > 0) std::memcpy(room, data, size);
}

unsigned char* DataStream::GetRawBufferForWriting(unsigned size) {
  if (readOnly_) return nullptr;
  if (static_cast<unsigned>(capacity_ - length_) < size) Grow(size);
  unsigned char* room = buffer_ + cursor_;
  cursor_ += size;
  length_ = std::max(length_, cursor_);
  return room;
}

bool DataStream::MustReverse() const {
  return info_.byteOrder == (StreamInfo::IsHostLittleEndian() ? 0 : 1);
}

void DataStream::WriteNumber(const void* fourBytes) {
  unsigned char bytes[4];
  std::memcpy(bytes, fourBytes, 4);
  if (MustReverse()) std::reverse(bytes, bytes + 4);
  WriteRawBuffer(bytes, 4);
}

void DataStream::ReadNumber(void* fourBytes) const {
  unsigned char bytes[4];
  if (length_ - cursor_ < 4) return;
  ReadRawBuffer(bytes, 4);
  if (MustReverse()) std::reverse(bytes, bytes + 4);
  std::memcpy(fourBytes, bytes, 4);
}

void DataStream::Write(bool value) {
  unsigned char byte = value ? 1 : 0;
  WriteRawBuffer(&byte, 1);
}

void DataStream::Write(const std::string& text) {
  Write(static_cast<int>(text.size()));
  WriteRawBuffer(text.data(), text.size());
}

void DataStream::Write(const DataStream& nested) {
  if (readOnly_) return;
  Write(nested.length_);
  Write(nested, 0, nested.length_);
}

void DataStream::Write(const DataStream& other, unsigned position, unsigned size) {
  if (readOnly_) return;
  WriteRawBuffer(other.buffer_ + position, size);
  other.readOnly_ = true;
}

bool DataStream::WriteAt(unsigned position, const void* data, unsigned size) {
  if (readOnly_ || size > static_cast<unsigned>(capacity_) || position > capacity_ - size) return false;
  if (!Seek(position)) return false;
  WriteRawBuffer(data, size);
  return true;
}

void DataStream::Read(bool& value) const {
  unsigned char byte = 0;
  ReadRawBuffer(&byte, 1);
  value = byte != 0;
}

void DataStream::Read(std::string& text) const {
  int size = Take<int>();
  text.clear();
  if (size <= 0 || size > length_ - cursor_) return;
  const char* start = reinterpret_cast<const char*>(buffer_) + cursor_;
  text.assign(start, strnlen(start, size));
  cursor_ += size;
}

void DataStream::Read(DataStream& target) const {
  if (length_ - cursor_ < 4) return;
  int size = Take<int>();
  if (size < 0 || size > length_ - cursor_) return;
  target.WriteRawBuffer(buffer_ + cursor_, size);
  cursor_ += size;
  target.cursor_ = 0;
}

void DataStream::Skip(const DataStream&) const {
  int size = Take<int>();
  if (size > 0 && size <= length_ - cursor_) cursor_ += size;
}

void DataStream::ReadRawBuffer(void* data, unsigned size) const {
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
  if (position > static_cast<unsigned>(length_)) return false;
  cursor_ = position;
  return true;
}

void DataStream::SetRawBufferSize(unsigned size) {
  length_ = std::min<int>(size, capacity_);
  cursor_ = length_;
}
