namespace Zeph.Hud.Zooming;

/// <summary>An arrow from the bow, or from the stern in reverse, that grows with the throttle and bends with the rudder.</summary>
public sealed class ZoomPawnOrientationArrow : Component
{
    const float BendOfEachBone = -1.25f * 0.333f;

    /// <summary>From the shaft to the head.</summary>
    public required Transform _Bone0, _Bone1, _Bone2;

    float _ShipLength;
    Vector3 _BaseScaleBone0, _BasePositionBone2;

    public void Initialize(float shipLength)
    {
        _ShipLength = shipLength;
        _BaseScaleBone0 = _Bone0.LocalScale;
        _BasePositionBone2 = _Bone2.LocalPosition;
    }

    public void SetValues(float throttle, float rudder)
    {
        // The shaft grows up to half throttle, and only beyond that does the head move out.
        float way = throttle >= 0 ? 1 : -1;
        float shaft = way * Maths.Clamp01(2 * MathF.Abs(throttle));
        float head = Maths.Clamp01(2 * throttle - 1);
        float bend = rudder * BendOfEachBone * way;
        _Bone0.LocalScale = _BaseScaleBone0 * new Vector3(shaft, 1, shaft);
        _Bone0.LocalPosition = Vectors.Forward * (way * _ShipLength / 2);
        _Bone2.LocalPosition = head * _BasePositionBone2;
        _Bone0.LocalEuler = new Vector3(0, bend, 0);
        _Bone1.LocalEuler = new Vector3(0, bend, 0);
        _Bone2.LocalEuler = new Vector3(0, bend * head, 0);
    }
}
