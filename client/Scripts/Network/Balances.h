#pragma once

// Keeps gold, GDP, diamonds and counted items equal to the server's. They are read again after each new login and each
// failed request, so no feature has to ask for them for these reasons.
//
// Claiming a reward adds what the server has given already. So the reading waits while a reward is pending, and it is
// repeated after the last claim if a balance has arrived in the meantime.
namespace Balances {

// The login's items are in the ledger. Until then they count as a pending reward.
void Start();
// Asks for all balances as soon as no reward is pending.
void ReadAgain();
// The server won't tell a balance. Asking at once could go on for ever, so it is done after the next heartbeat.
void Refused();
void HeartBeatArrived();
// Whoever sets a balance to a total that the server has told calls this. One that was asked for before the ledger's
// last change lacks that, and is read again.
void Arrived();
void Changed();  // the ledger calls it when it counts by itself

bool IsRewardPending();

// Internal: NetWorkMgr calls it each frame while the player is logged in, and tells when the question was sent whose
// answer it hands out.
void Update();
inline double askedAt = 0;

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
