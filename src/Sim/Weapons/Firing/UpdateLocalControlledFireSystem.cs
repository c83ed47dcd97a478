namespace Zeph.Weapons.Firing;

/// <summary>
/// The player's fire button is the trigger of the pawn that they control. A press counts only for the pawn with which it began, or the
/// successor of a lost leader; one that begins on the way to another pawn, or while there is none, counts for the next. Held while another
/// weapon is selected, it fires on with guns, and with weapons that need a lock. But aircraft, troops, torpedo spreads, bombs and heavy
/// missiles would leave at once, wherever they are aimed: these wait for a press of their own. Bombs also wait until they would hit.
/// </summary>
public sealed class UpdateLocalControlledFireSystem : EntitySystem
{
    static readonly Query _Controlled = Query.All<FireData, LocalPlayerControlTag>().None<AutopilotTag>();

    /// <summary>
    /// What the press counts for: a squadron, or a pawn that is in none, and the number of its weapon group. Null for the next pawn.
    /// </summary>
    (Entity Unit, int Weapon) _MeantFor;

    protected override void OnUpdate()
    {
        bool isPressed = World.Singleton<LocalInputData>().Shoot;
        if (!isPressed)
        {
            var next = World.First<DesiredCameraTargetTag>();
            var pawn = next.IsNull ? World.First(_Controlled) : next;
            if (!pawn.IsNull)
                _MeantFor = InHandOf(pawn);
            else if (!HasSuccessor(_MeantFor.Unit))
                _MeantFor = default;
        }

        foreach (var pawn in World.Each(_Controlled))
        {
            var inHand = InHandOf(pawn);
            bool isForPawn = _MeantFor.Unit.IsNull || _MeantFor.Unit == inHand.Unit;
            if (isForPawn && FiresOn(World.SelectedGroupOf(pawn)))
                _MeantFor = inHand;
            World.Get<FireData>(pawn).Fire = isPressed && inHand == _MeantFor && !KeepsBombs(pawn);
        }
    }

    (Entity Unit, int Weapon) InHandOf(Entity pawn) => (UnitOf(pawn), World.Get<SelectedWeaponGroupData>(pawn).Id);

    Entity UnitOf(Entity pawn) =>
        World.TryGet(pawn, out OwnerData owner) && World.Has<SquadronParticipantElement>(owner.Entity) ? owner.Entity : pawn;

    /// <summary>Whether the unit is a squadron that has lost its leader, and the player is about to control the next one.</summary>
    bool HasSuccessor(Entity unit) => World.TryGet(unit, out GameEntityId id) && World.FirstLivingMemberOf(id.Id) is not null;

    /// <summary>Whether the pawn is a bomber whose bombs would miss now.</summary>
    bool KeepsBombs(Entity pawn)
    {
        var group = World.SelectedGroupOf(pawn);
        return World.Has<AirbombTag>(World.FirstWeaponOf(group)) && !World.WouldBombsHit(pawn, group);
    }

    bool FiresOn(Entity group) => World.Has<WeaponTargetLockData>(group) || World.Has<TurretTag>(World.FirstWeaponOf(group));
}
