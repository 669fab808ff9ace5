#pragma once

// Keeps gold, GDP, diamonds and counted items equal to the server's. They are read again after each new login and each
// failed request, so no feature has to ask for them for these reasons.
//
// Claiming a reward adds what the server has given already, and a payment may be counted before the server has heard of
// it. So the reading waits while a reward is pending or a change has no answer yet, and it is repeated after that if a
// balance has arrived in the meantime.
namespace Balances {

// The login's items are in the ledger. Until then they count as a pending reward.
void Start();
// Asks for all balances as soon as no reward is pending and every change is answered.
void ReadAgain();
// The server won't tell a balance, or what the buildings earn, by which rewards of production are reckoned. Asking at
// once could go on for ever, so it is done after the next heartbeat.
void Refused();
void HeartBeatArrived();
// Whoever sets a balance to a total that the server has told calls this.
void Arrived();

bool IsRewardPending();

// Internal: NetWorkMgr calls it each frame while the player is logged in.
void Update();

}  // namespace Balances

// A reward that the server has given and the client hasn't added yet. Each pop-up of the reward queue holds one. A
// feature holds its own while the reward is on its way there: a turning wheel, a running fight.
//
//   std::optional<PendingReward> prize;
//   prize.emplace();  // with the answer
//   prize.reset();    // in the frame in which it is queued or added, and wherever it is given up
class PendingReward {
 public:
  PendingReward();
  ~PendingReward();
  PendingReward(const PendingReward&) = delete;
  PendingReward& operator=(const PendingReward&) = delete;
};
