/*
 * Writes both numbers as text and fills the bar by their ratio, 7 of 10 giving 0.7; the test for 0
 * avoids a division by zero.
 */
#include "client/Scripts/UIScript/UICommon/ProgressBar.h"

#include "client/FrameWork/FrameTools/FormatText.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"

void ShowProgressBar(engine::Label& count, engine::Image& bar, int64_t reached, int64_t total) {
  count.SetText(FormatText("{0}/{1}", reached, total));
  bar.SetFillAmount(total == 0 ? 1 : static_cast<float>(reached) / static_cast<float>(total));
}
