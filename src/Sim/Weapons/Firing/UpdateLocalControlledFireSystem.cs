namespace Zeph.Weapons.Firing;

/// <summary>
/// The player's fire button is the trigger of the pawn that they control. A newly controlled pawn waits for a fresh press, unless it takes
/// the place of a lost leader.
/// </summary>
public sealed class UpdateLocalControlledFireSystem : EntitySystem
{
    static readonly Query _Controlled = Query.All<FireData, LocalPlayerControlTag>().None<AutopilotTag>();

    /// <summary>A squadron, or a pawn that is in none.</summary>
    Entity _Last;
    bool _IsMeantForLast;

    protected override void OnUpdate()
    {
        bool isPressed = World.Singleton<LocalInputData>().Shoot;
        foreach (var pawn in World.Each(_Controlled))
        {
            var unit = World.TryGet(pawn, out OwnerData owner) && World.Has<SquadronParticipantElement>(owner.Entity) ? owner.Entity : pawn;
            _IsMeantForLast = isPressed && (_IsMeantForLast || unit != _Last);
            _Last = unit;
            World.Get<FireData>(pawn).Fire = isPressed && !_IsMeantForLast;
        }
    }
}
