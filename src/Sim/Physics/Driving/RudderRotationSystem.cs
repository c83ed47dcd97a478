namespace Zeph.Physics.Driving;

/// <summary>Turns each rudder towards its helm, twice as fast while it stands on the wrong side.</summary>
public sealed class RudderRotationSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<Rudder>())
        {
            ref var rudder = ref World.Get<Rudder>(entity);
            float angle = rudder.CurrentRudderAngle;
            float target = -rudder.InputRudder * rudder.CurrentMaxRudderAngle;
            bool isCrossing = (angle, target) is ( >= 1, <= -1) or ( <= -1, >= 1);
            rudder.CurrentRudderAngle = Maths.MoveTowards(angle, target, DeltaTime * rudder.CurrentRudderAngleSpeed * (isCrossing ? 2 : 1));
        }
    }
}
