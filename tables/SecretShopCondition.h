#pragma once

namespace QuenmarkConfig {

// What the secret shop asks for, in the order of the rows of the table SecretShopUnlock:
//   Committee  the committee's building row is at least the row's value
//   Chapter    the order of the stage that the player stands at is above it
//   Gdp        the GDP is at least the value
enum class SecretShopCondition { Committee, Chapter, Gdp };

inline constexpr SecretShopCondition secretShopConditions[] = {SecretShopCondition::Committee,
                                                               SecretShopCondition::Chapter, SecretShopCondition::Gdp};

}  // namespace QuenmarkConfig
