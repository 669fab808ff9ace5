/*
 * Two scene components that each write one log line on Awake, as no service stands behind either
 * of them.
 */
#include "client/Scripts/SDK/SdkInit.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "engine/scene/Type.h"

COMPONENT(AnalyticsSdkInit, engine::Component)
COMPONENT(CrashReportSdkInit, engine::Component)

void AnalyticsSdkInit::Awake() { MyLog::Log("no analytics service is attached"); }
void CrashReportSdkInit::InitCrashReportSdk() { MyLog::Log("no crash-report service is attached"); }
