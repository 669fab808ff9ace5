/*
 * Creates the task model, whose constructor already reads the last login.
 */
#include "client/Scripts/UIScript/UIPlots/PlotsController.h"

void PlotsController::Init() { uiPlotInfoModel = std::make_unique<UIPlotInfoModel>(); }
