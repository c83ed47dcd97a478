using TamberLib.Progress.Challenges;
using ByPawnType = Zeph.Signals.LocalPlayerApplyDamageBattleResultPawnTypeSignal;
using ByWeaponSlot = Zeph.Signals.LocalPlayerApplyDamageBattleResultWeaponSlotSignal;
using InAll = Zeph.Signals.LocalPlayerApplyDamageBattleResultSignal;

namespace Zeph.Profile.Challenges.Handlers;

[ChallengeHandler(ChallengeType.ApplyDamage)]
class ApplyDamageChallengeHandler : BaseBattleEventOnSignalChallengeHandler<InAll>
{
    protected override bool CheckConditions(InAll signal) => signal.Amount > 0;

    protected override void SendEvent(InAll signal) => Report((int)signal.Amount);
}

[ChallengeHandler(ChallengeType.ApplyDamageByWeaponSlot)]
class ApplyDamageChallengeByWeaponSlotHandler : BaseBattleEventOnSignalChallengeHandler<ByWeaponSlot>
{
    protected override bool CheckConditions(ByWeaponSlot signal) => signal.Amount > 0;

    protected override void SendEvent(ByWeaponSlot signal) => Report((int)signal.Amount, (ChallengeParameter.WeaponType, signal.SlotType));
}

[ChallengeHandler(ChallengeType.ApplyDamageByPawnType)]
class ApplyDamageChallengeByPawnTypeHandler : BaseBattleEventOnSignalChallengeHandler<ByPawnType>
{
    protected override bool CheckConditions(ByPawnType signal) => signal.Amount > 0;

    protected override void SendEvent(ByPawnType signal) => Report((int)signal.Amount, (ChallengeParameter.ShipType, signal.PawnType));
}

// The next three report the same actions under their own types: their challenges count the best battle instead of the sum.

[ChallengeHandler(ChallengeType.ApplyDamageOneBattle)]
sealed class ApplyDamageOneBattleChallengeHandler : ApplyDamageChallengeHandler;

[ChallengeHandler(ChallengeType.ApplyDamageOneBattleByWeaponSlot)]
sealed class ApplyDamageOneBattleChallengeByWeaponSlotHandler : ApplyDamageChallengeByWeaponSlotHandler;

[ChallengeHandler(ChallengeType.ApplyDamageOneBattleByPawnType)]
sealed class ApplyDamageOneBattleChallengeByPawnTypeHandler : ApplyDamageChallengeByPawnTypeHandler;

[ChallengeHandler(ChallengeType.TargetDamageInBattle)]
sealed class TargetDamageChallengeHandler : BaseBattleEventOnSignalChallengeHandler<InAll>
{
    protected override bool CheckConditions(InAll signal) => signal.Amount >= Def.ExceedTarget;
}

[ChallengeHandler(ChallengeType.TargetDamageInBattleByWeaponSlot)]
sealed class TargetDamageInBattleChallengeByWeaponSlotHandler : BaseBattleEventOnSignalChallengeHandler<ByWeaponSlot>
{
    protected override bool CheckConditions(ByWeaponSlot signal) => signal.Amount >= Def.ExceedTarget;

    protected override void SendEvent(ByWeaponSlot signal) => Report(1, (ChallengeParameter.WeaponType, signal.SlotType));
}

[ChallengeHandler(ChallengeType.TargetDamageInBattleByPawnType)]
sealed class TargetDamageInBattleChallengeByPawnTypeHandler : BaseBattleEventOnSignalChallengeHandler<ByPawnType>
{
    protected override bool CheckConditions(ByPawnType signal) => signal.Amount >= Def.ExceedTarget;

    protected override void SendEvent(ByPawnType signal) => Report(1, (ChallengeParameter.ShipType, signal.PawnType));
}
