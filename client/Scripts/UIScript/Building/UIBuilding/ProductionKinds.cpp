#include "client/Scripts/UIScript/Building/UIBuilding/UIProductBuilding.h"
#include "engine/scene/Type.h"

// Names for templates of a single kind of building; they do what every production building does.
class MineBuilding : public UIProductBuilding {};
class RestaurantBuilding : public UIProductBuilding {};
class ShopBiuilding : public UIProductBuilding {};
class FarmBuilding : public UIProductBuilding {};
class FishingGroundBuilding : public UIProductBuilding {};
class ProductionBuilding : public UIProductBuilding {};
class BussinessBuilding : public UIProductBuilding {};

COMPONENT(MineBuilding, UIProductBuilding)
COMPONENT(RestaurantBuilding, UIProductBuilding)
COMPONENT(ShopBiuilding, UIProductBuilding)
COMPONENT(FarmBuilding, UIProductBuilding)
COMPONENT(FishingGroundBuilding, UIProductBuilding)
COMPONENT(ProductionBuilding, UIProductBuilding)
COMPONENT(BussinessBuilding, UIProductBuilding)
