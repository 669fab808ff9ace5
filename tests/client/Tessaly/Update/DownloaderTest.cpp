#include <gtest/gtest.h>

#include "client/Tessaly/Update/Downloader.h"

using quor::Downloader;

TEST(Downloader, WritesSizesAndSpeeds) {
  const std::pair<int64_t, const char*> sizes[] = {{0, "0.00B"},       {1023, "1023.00B"},     {1024, "1.00KB"},
                                                   {1536, "1.00KB"},   {1048575, "1023.00KB"}, {1048576, "1.00MB"},
                                                   {1572864, "1.50MB"}};
  for (const auto& [bytes, text] : sizes) EXPECT_EQ(Downloader::GetDisplaySize(bytes), text);
  const std::pair<float, const char*> speeds[] = {
      {1023.5f, "1023.50B/s"}, {1024, "1.00KB/s"}, {1536, "1.50KB/s"}, {1048576, "1.00MB/s"}};
  for (const auto& [speed, text] : speeds) EXPECT_EQ(Downloader::GetDisplaySpeed(speed), text);
}
