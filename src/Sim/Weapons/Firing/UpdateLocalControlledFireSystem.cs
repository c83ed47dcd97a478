namespace Zeph.Weapons.Firing;

/// <summary>The player's fire button is the trigger of the pawn that they control.</summary>
public sealed class UpdateLocalControlledFireSystem : EntitySystem
{
    static readonly Query _Controlled = Query.All<FireData, LocalPlayerControlTag>().None<AutopilotTag>();

    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each(_Controlled))
            World.Get<FireData>(pawn).Fire = World.Singleton<LocalInputData>().Shoot;
    }
}
