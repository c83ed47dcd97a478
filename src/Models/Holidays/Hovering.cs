namespace Zeph.Models.Holidays;

/// <summary>Lets a kite or balloon rise, fall and turn a little in the wind.</summary>
public sealed class Hovering : Component
{
    Vector3 _Rest;
    float _Heading;

    protected override void OnFirstFrame() => (_Rest, _Heading) = (Transform.LocalPosition, Transform.LocalEuler.Y);

    protected override void OnFrame()
    {
        float time = (float)App.Clock.GameTime, own = _Rest.X;
        var sway = new Vector3(MathF.Sin(time * 0.31f + own), 0.7f * MathF.Sin(time * 0.47f + own * 1.7f), MathF.Sin(time * 0.23f + own * 0.6f));
        Transform.LocalPosition = _Rest + sway;
        Transform.LocalEuler = new Vector3(5 * sway.Z, _Heading + 12 * sway.X, 6 * sway.X);
    }
}
