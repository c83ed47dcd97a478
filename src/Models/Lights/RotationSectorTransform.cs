namespace Quill.Models.Lights;

/// <summary>Sweeps its object to and fro through a sector around its initial direction, in real time.</summary>
public sealed class RotationSectorTransform : Component
{
    Quaternion _Min, _Max;
    float _RotationTime, _Time;
    bool _Forvard = true;

    /// <summary>Euler degrees a second; at 0 the object stays still.</summary>
    public Vector3 Speed { get; init; }

    /// <summary>The width of the sector, in Euler degrees.</summary>
    public Vector3 Sector { get; init; } = new(0, 60, 0);

    protected override void OnFirstFrame()
    {
        var middle = Transform.LocalEuler;
        _Min = Rotations.Euler(middle - Sector / 2);
        _Max = Rotations.Euler(middle + Sector / 2);
        _RotationTime = MathF.Max(Seconds(Sector.X, Speed.X), MathF.Max(Seconds(Sector.Y, Speed.Y), Seconds(Sector.Z, Speed.Z)));
        _Time = _RotationTime / 2;

        static float Seconds(float way, float speed) => speed == 0 ? 0 : MathF.Abs(way / speed);
    }

    protected override void OnFrame()
    {
        if (_RotationTime == 0)
            return;

        // The computer may have slept for hours.
        _Time = Maths.Clamp(_Time + (_Forvard ? App.Clock.RealDeltaTime : -App.Clock.RealDeltaTime), 0, _RotationTime);
        Transform.LocalRotation = Quaternion.Lerp(_Min, _Max, _Time / _RotationTime);
        if (_Time <= 0 || _Time >= _RotationTime)
            _Forvard = _Time <= 0;
    }
}
