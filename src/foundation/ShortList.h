/*
 * Keeps elements in a buffer inside the object and moves them to allocated memory once they
 * outgrow it. data_ points to whichever is in use, so access and iteration need not tell the two
 * apart. Growth goes through moveTo, moves between lists go through take, and release brings a
 * list back to its own room.
 */
#pragma once

#include <algorithm>
#include <cstddef>
#include <initializer_list>
#include <iterator>
#include <memory>
#include <new>
#include <utility>

namespace zub {

// A list that has room for its first N elements in itself. Lists that mostly stay short then take no memory
// of their own, which costs more than to fill them. Otherwise it is like a std::vector, except that a list
// that is moved may move its elements, too.
template <class T, std::size_t N>
class ShortList {
public:
    using value_type = T;
    using size_type = std::size_t;
    using difference_type = std::ptrdiff_t;
    using reference = T&;
    using const_reference = const T&;
    using iterator = T*;
    using const_iterator = const T*;

    ShortList() = default;
    ShortList(std::initializer_list<T> elements) : ShortList(elements.begin(), elements.end()) {}
    template <std::input_iterator Iterator>
    ShortList(Iterator first, Iterator last) {
        // Counting walks the range once before the copy does, which only forward iterators allow.
        // Others can be read a single time, so for them the list grows as it goes.
        if constexpr (std::forward_iterator<Iterator>)
            reserve(static_cast<std::size_t>(std::distance(first, last)));
        std::copy(first, last, std::back_inserter(*this));
    }
    ShortList(const ShortList& other) { append(other); }
    ShortList(ShortList&& other) noexcept { take(other); }
    ShortList& operator=(const ShortList& other) {
        // Without this, clear would destroy the very elements that are to be copied.
        if (this == &other) return *this;
        clear();
        append(other);
        return *this;
    }
    ShortList& operator=(ShortList&& other) noexcept {
        if (this == &other) return *this;
        // take needs an empty list in its own room, and release does not destroy elements, so
        // clear has to come first.
        clear();
        release();
        take(other);
        return *this;
    }
    ~ShortList() {
        clear();
        release();
    }

    iterator begin() { return data_; }
    iterator end() { return data_ + size_; }
    const_iterator begin() const { return data_; }
    const_iterator end() const { return data_ + size_; }
    T* data() { return data_; }
    const T* data() const { return data_; }
    std::size_t size() const { return size_; }
    bool empty() const { return size_ == 0; }
    T& operator[](std::size_t index) { return data_[index]; }
    const T& operator[](std::size_t index) const { return data_[index]; }
    T& front() { return data_[0]; }
    const T& front() const { return data_[0]; }
    T& back() { return data_[size_ - 1]; }
    const T& back() const { return data_[size_ - 1]; }

    // Grows to exactly this count, without the doubling of emplace_back, and never shrinks.
    // Growing ends all references and iterators into the list.
    void reserve(std::size_t count) {
        if (count > capacity_) moveTo(count);
    }
    template <class... Arguments>
    T& emplace_back(Arguments&&... arguments) {
        if (size_ < capacity_)
            return *std::construct_at(data_ + size_++, std::forward<Arguments>(arguments)...);
        // moveTo destroys the old elements, so the new one must be complete before. With N = 4,
        // the fifth element takes the list to a capacity of 8.
        T element(std::forward<Arguments>(arguments)...); // they may lie in this list
        moveTo(2 * capacity_);
        return *std::construct_at(data_ + size_++, std::move(element));
    }
    void push_back(const T& element) { emplace_back(element); }
    void push_back(T&& element) { emplace_back(std::move(element)); }
    // Closes the gap by moving the tail forward, then destroys what is left over at the end.
    // Erasing positions 1 and 2 of five elements moves 3 and 4 to 1 and 2, destroys the last two
    // and returns position 1.
    iterator erase(const_iterator first, const_iterator last) {
        const iterator gap = data_ + (first - data_);
        const iterator newEnd = std::move(data_ + (last - data_), end(), gap);
        std::destroy(newEnd, end());
        size_ = static_cast<std::size_t>(newEnd - data_);
        return gap;
    }
    iterator erase(const_iterator element) { return erase(element, element + 1); }
    void clear() {
        std::destroy(begin(), end());
        size_ = 0;
    }

    friend bool operator==(const ShortList& a, const ShortList& b) { return std::ranges::equal(a, b); }
    template <class Condition>
    friend std::size_t erase_if(ShortList& list, Condition condition) {
        const std::size_t before = list.size_;
        list.erase(std::remove_if(list.begin(), list.end(), condition), list.end());
        return before - list.size_;
    }

private:
    // Raw bytes, so that no T exists before it is added; alignas makes them fit for one.
    alignas(T) std::byte room_[N * sizeof(T)];
    // May point into this very object, which is why a list can't be moved by copying its members.
    T* data_ = ownRoom();
    std::size_t size_ = 0, capacity_ = N;

    T* ownRoom() { return reinterpret_cast<T*>(room_); }

    void append(const ShortList& other) {
        reserve(size_ + other.size_);
        // size_ grows only after all copies are made: if one throws, the list still has just its
        // former elements.
        std::uninitialized_copy(other.begin(), other.end(), end());
        size_ += other.size_;
    }
    void moveTo(std::size_t capacity) {
        T* more = std::allocator<T>().allocate(capacity);
        std::uninitialized_move(begin(), end(), more);
        // Elements that were moved from are still objects and must be destroyed before release
        // frees their memory. release also needs the old capacity_, so the new one is set last.
        std::destroy(begin(), end());
        release();
        data_ = more;
        capacity_ = capacity;
    }
    // Gives back the memory outside; the elements must be gone.
    void release() {
        if (data_ != ownRoom()) std::allocator<T>().deallocate(data_, capacity_);
        data_ = ownRoom();
        capacity_ = N;
    }
    // Into this list, which is empty and in its own room.
    void take(ShortList& other) {
        // Elements in the other list's own room must be moved one by one, because that memory
        // stays with it. Memory outside changes hands by its pointer, and the other list is left
        // empty in its own room.
        if (other.data_ == other.ownRoom()) {
            std::uninitialized_move(other.begin(), other.end(), data_);
            size_ = other.size_;
            other.clear();
        } else {
            data_ = std::exchange(other.data_, other.ownRoom());
            size_ = std::exchange(other.size_, 0);
            capacity_ = std::exchange(other.capacity_, N);
        }
    }
};

} // namespace zub
