using Vantor.Drawing;

namespace Zeph.Crosshairs.Kinds;

/// <summary>Four arcs on the target that grow and close in during lock-on, and join to a ring once it is complete.</summary>
sealed class LockRing
{
    const int Arcs = 4;
    const float OpenDiameter = 104, LockedDiameter = 64;

    /// <summary>So that there is something to see from the first moment.</summary>
    const float MinFill = 0.04f;

    readonly TargetFollower _Follower;
    readonly Ring[] _ProgressImages = new Ring[Arcs];

    public LockRing(IElement screen)
    {
        _Follower = new TargetFollower(screen);
        for (int index = 0; index < Arcs; index++)
        {
            var arc = new Ring { Thickness = 4, From = index * 360f / Arcs, Sweep = 360f / Arcs, RimWidth = 1.5f };
            _ProgressImages[index] = _Follower.Box("arc").Add(arc);
        }
    }

    public void Restart() => _Follower.Restart();

    public void Update(SightFace face, Camera camera, float seconds)
    {
        _Follower.Shown(!face.Target.IsNull).Follow(face, camera, seconds);
        float won = face.Lock ?? 1;
        foreach (var arc in _ProgressImages)
        {
            arc.Sized(Maths.Lerp(OpenDiameter, LockedDiameter, won));
            arc.Fill = Maths.Lerp(MinFill, 1, won);
            arc.Color = ColorOf(isLocked: won >= 1, face.IsRecharging);
        }
    }

    static Color ColorOf(bool isLocked, bool isRecharging) => (isLocked, isRecharging) switch
    {
        (false, _) => Palette.Warn,
        (true, true) => Palette.Info,
        (true, false) => Palette.Signal,
    };
}
