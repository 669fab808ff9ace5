#include <gtest/gtest.h>

#include <chrono>
#include <stdexcept>
#include <thread>
#include <vector>

#include "engine/base/MainQueue.h"

using engine::MainQueue;

TEST(MainQueue, RunsPostsOfAllThreadsOnceAndEachThreadsInOrder) {
  constexpr int threads = 4;
  constexpr int posts = 2000;
  std::vector<std::vector<int>> seen(threads);
  std::vector<std::thread> posting;
  for (int thread = 0; thread < threads; ++thread) {
    posting.emplace_back([&seen, thread] {
      for (int i = 0; i < posts; ++i) MainQueue::Post([&seen, thread, i] { seen[thread].push_back(i); });
    });
  }
  for (int i = 0; i < 100; ++i) MainQueue::Drain();
  for (std::thread& thread : posting) thread.join();
  MainQueue::Drain();
  for (const auto& numbers : seen) {
    ASSERT_EQ(numbers.size(), posts);
    for (int i = 0; i < posts; ++i) ASSERT_EQ(numbers[i], i);
  }
}

TEST(MainQueue, WhatIsPostedMeanwhileWaitsForTheNextFrame) {
  std::vector<int> order;
  MainQueue::Post(nullptr);
  MainQueue::Post([&] {
    order.push_back(1);
    MainQueue::Post([&] { order.push_back(3); });
    throw std::runtime_error("on purpose");
  });
  MainQueue::Post([&] { order.push_back(2); });
  MainQueue::Drain();
  EXPECT_EQ(order, (std::vector<int>{1, 2}));
  MainQueue::Drain();
  MainQueue::Drain();
  EXPECT_EQ(order, (std::vector<int>{1, 2, 3}));
}

TEST(MainQueue, WaitsOnlyForWhatIsPending) {
  const auto seconds = [] {
    const auto start = std::chrono::steady_clock::now();
    MainQueue::WaitForPending();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  };
  EXPECT_LT(seconds(), 0.3);
  bool arrived = false;
  {
    const MainQueue::Pending pending;
    EXPECT_GE(seconds(), 0.4) << "nothing comes";
    std::thread later([&] { MainQueue::Post([&] { arrived = true; }); });
    MainQueue::WaitForPending();
    MainQueue::Drain();
    later.join();
  }
  EXPECT_TRUE(arrived);
  EXPECT_LT(seconds(), 0.3);
}
