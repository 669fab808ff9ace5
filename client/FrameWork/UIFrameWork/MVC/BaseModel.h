#pragma once

// What a feature knows apart from any view.
class BaseModel {
 public:
  virtual ~BaseModel() = default;
  virtual void SetModelToControl() {}
};
