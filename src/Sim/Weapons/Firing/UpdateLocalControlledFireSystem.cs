namespace Zeph.Weapons.Firing;

/// <summary>
/// The player's fire button is the trigger of the pawn that they control. A press counts only for the pawn with which it began, or the
/// successor of a lost leader. Held while another weapon is selected, it fires on with guns, and with weapons that need a lock. But
/// aircraft, troops, torpedo spreads, bombs and heavy missiles would leave at once, wherever they are aimed: these wait for a press of
/// their own.
/// </summary>
public sealed class UpdateLocalControlledFireSystem : EntitySystem
{
    static readonly Query _Controlled = Query.All<FireData, LocalPlayerControlTag>().None<AutopilotTag>();

    /// <summary>What the press counts for: a squadron, or a pawn that is in none, and the number of its weapon group.</summary>
    (Entity Unit, int Weapon) _MeantFor;

    protected override void OnUpdate()
    {
        bool isPressed = World.Singleton<LocalInputData>().Shoot;
        foreach (var pawn in World.Each(_Controlled))
        {
            var inHand = (Unit: UnitOf(pawn), Weapon: World.Get<SelectedWeaponGroupData>(pawn).Id);
            if (!isPressed || (inHand.Unit == _MeantFor.Unit && FiresOn(World.SelectedGroupOf(pawn))))
                _MeantFor = inHand;
            World.Get<FireData>(pawn).Fire = isPressed && inHand == _MeantFor;
        }
    }

    Entity UnitOf(Entity pawn) =>
        World.TryGet(pawn, out OwnerData owner) && World.Has<SquadronParticipantElement>(owner.Entity) ? owner.Entity : pawn;

    bool FiresOn(Entity group) => World.Has<WeaponTargetLockData>(group) || World.Has<TurretTag>(World.FirstWeaponOf(group));
}
