using Vantor.Drawing;
using Zeph.Core;
using Zeph.Hud;
using Zeph.Items;
using Zeph.Weapons;

namespace Zeph.Crosshairs.OnWater;

/// <summary>The marks on the sea for one kind of weapon.</summary>
interface IWorldCrosshair
{
    void Enable(bool isShown);

    /// <summary>Takes its measures from a group that has just been chosen.</summary>
    void Setup(World world, Entity group, Entity pawn);

    void Update(World world, Entity group, Entity pawn, Camera camera);
}

/// <summary>Shows the marks on the water that belong to the chosen weapon, while the match is on and the interface is not hidden.</summary>
public sealed class WorldCrosshairService : HudService
{
    SceneObject _Root = null!;
    Dictionary<CrosshairType, IWorldCrosshair> _Crosshairs = [];
    IWorldCrosshair? _CurrentCrosshair;
    (Entity Group, CrosshairType Kind) _Shown;

    public bool IsHidden { get; private set; }

    protected override void OnLoad()
    {
        _Root = new SceneObject("World crosshairs");
        _Crosshairs = new()
        {
            [CrosshairType.HeavyRocket] = new HeavyRocketWorldCrosshair(_Root),
            [CrosshairType.Airbomb] = new AirbombWorldCrosshair(_Root),
            [CrosshairType.UnguidedTorpedo] = new ShipSegmentWorldCrosshair(_Root),
            [CrosshairType.StraightLanding] = new StraightLandingWorldCrosshair(_Root),
        };
        foreach (var crosshair in _Crosshairs.Values)
            crosshair.Enable(false);
        Listen<HideInterfaceSignal>(signal => IsHidden = signal.IsHidden);
    }

    protected override void OnUnload() => _Root.IfAlive()?.Destroy();

    protected override void LateUpdate()
    {
        var group = IsHidden || !World.Any<GameInProgressTag>() ? Entity.Null : World.SelectedGroupOf(Controlled);

        // The weapons of a landing craft get their marks only once it has set up.
        var kind = World.TryGet(group, out CrosshairTypeData type) ? type.Crosshair : CrosshairType.None;
        if (_Shown != (group, kind))
            ChangeCrosshair(group, kind);
        if (Camera.Main is { } camera)
            _CurrentCrosshair?.Update(World, group, Controlled, camera);
    }

    void ChangeCrosshair(Entity group, CrosshairType kind)
    {
        _Shown = (group, kind);
        _CurrentCrosshair?.Enable(false);
        _CurrentCrosshair = _Crosshairs.GetValueOrDefault(kind);
        _CurrentCrosshair?.Enable(true);
        _CurrentCrosshair?.Setup(World, group, Controlled);
    }
}
