#pragma once

#include "engine/scene/Component.h"

// Where a service for analytics and one for crash reports would start. None is attached, so they only say so.
class AnalyticsSdkInit : public engine::Component {
 public:
  void Awake() override;
};

class CrashReportSdkInit : public engine::Component {
 public:
  void Awake() override { InitCrashReportSdk(); }
  void InitCrashReportSdk();
};
