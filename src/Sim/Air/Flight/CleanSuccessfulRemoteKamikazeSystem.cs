namespace Zeph.Air.Flight;

/// <summary>Ends the time for which another client's drone may fly on after its reported hit, to be seen hitting here too.</summary>
public sealed class CleanSuccessfulRemoteKamikazeSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var drone in World.Each<SuccessRemoteKamikazeTag>())
        {
            ref float secondsLeft = ref World.Get<SuccessRemoteKamikazeTag>(drone).Lifetime;
            secondsLeft -= DeltaTime;
            if (secondsLeft <= 0)
                Later.Remove<SuccessRemoteKamikazeTag>(drone);
        }
    }
}
