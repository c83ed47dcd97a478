namespace Zeph.Weapons.Firing;

/// <summary>The player's fire button is the trigger of the pawn that they control. Another pawn waits for a fresh press.</summary>
public sealed class UpdateLocalControlledFireSystem : EntitySystem
{
    static readonly Query _Controlled = Query.All<FireData, LocalPlayerControlTag>().None<AutopilotTag>();

    Entity _Last;
    bool _IsMeantForLast;

    protected override void OnUpdate()
    {
        bool isPressed = World.Singleton<LocalInputData>().Shoot;
        foreach (var pawn in World.Each(_Controlled))
        {
            _IsMeantForLast = isPressed && (_IsMeantForLast || pawn != _Last);
            _Last = pawn;
            World.Get<FireData>(pawn).Fire = isPressed && !_IsMeantForLast;
        }
    }
}
