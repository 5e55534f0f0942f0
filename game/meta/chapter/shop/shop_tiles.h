// The tiles of the chapter shop. Each shows one offer and passes its touches to the shop's state.
#pragma once

#include "game/state/chapter/shop/chapter_shop_manager.h"
#include "game/ui/kit/widgets.h"

namespace game::chapter {

class ShopTile : public engine::Component {
 public:
  virtual void ShowUI() = 0;
  virtual bool HasSomethingFree() const { return false; }

 protected:
  static ChapterShopManager& Shop() { return *ChapterShopManager::Instance(); }
  kit::View Parts() const { return object; }

  static void Tell(Sale sale);  // what is lacking, if anything
  static void BuyFromStore(ChapterShopID product);
  void SetPrice(const char* button, CurrencyType currency, int price) const;
};

// One of the two supply crates.
class ChapterSupplyCrateUI : public ShopTile {
 public:
  int index = kRareCrate;
  engine::Ref<engine::SceneObject> box;  // its picture

  void OpenByAds();
  void OpenByKey();
  void OpenByGem();

  void ShowUI() override;
  bool HasSomethingFree() const override;
  void Start() override;

 private:
  void ShowTime();
  void ShowBtnBuyAndOpen();
};

}  // namespace game::chapter
