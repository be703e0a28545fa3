#pragma once

#include "net/records/ArenaChest.h"

#include <functional>
#include <memory>

namespace quelt {

class HttpStatusException;

// The chests of one kind.
class ChestInfoModel : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Id, Description;
    int ChestsCount = 0, ChestsRarity = 0;
};

class PageModel : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<ChestInfoModel> Chests;
    // One that has been opened and not redeemed; without an id there is none.
    ArenaChestModel Transit;
};

class RedeemedChestResponce : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Id;
};

enum class RewardsViewStates { ChestChoose, Redeem, NoChest };

// All that the chests' screen shows at one time. Actions that are missing are not offered.
struct RewardsScreenViewModel {
    using Action = std::function<void()>;

    bool IsLoading = false;
    RewardsViewStates State = RewardsViewStates::NoChest;
    Action ViewButtonAction;
    ArenaChestModel RewardChest;
    int ChestCount = 0;
    std::string ChestName;
    Action NextButtonAction, PrevButtonAction, RefreshButtonAction;
};

class IChestsScreenView {
public:
    virtual ~IChestsScreenView() = default;
    virtual void Setup(const RewardsScreenViewModel& data) = 0;
};

class IRewardsScreenNet {
public:
    using OnError = std::function<void(const HttpStatusException&)>;

    virtual ~IRewardsScreenNet() = default;
    virtual void FetchAvailableChests(std::function<void(const PageModel&)> onSuccess, OnError onError) = 0;
    virtual void RedeemChest(const std::string& id,
                             std::function<void(const RedeemedChestResponce&)> onSuccess,
                             OnError onError) = 0;
    virtual void OpenChest(const std::string& id, std::function<void(const ArenaChestModel&)> onSuccess,
                           OnError onError) = 0;
};

} // namespace quelt
