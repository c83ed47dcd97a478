/*
 * Fades a second renderer in and out over the model of a ship. OnCreated adds it disabled, and
 * UpdateView decides whether an outline is wanted, moves _Strength towards 1 or 0, and hands mesh,
 * bounds, colour and flags to the renderer while it is enabled. IsShown follows from _Strength, so
 * it stays true until a fade out has ended.
 */
using Vantor.Drawing;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Hud.Hiding;
using Zeph.Hud.Widgets;
using Zeph.Lifecycle;
using Zeph.Models;

namespace Zeph.Presentation.Visibility;

/// <summary>Draws a living ship's shape over whatever hides it, in the colour of its side.</summary>
public sealed class OutlineVisibilityView : ViewPart
{
    const float FadeSeconds = 0.2f;

    static readonly ShaderId _ColorId = "_Color", _AfloatId = "_Afloat", _ClearAirId = "_ClearAir";
    static readonly ShaderId _BoxMinId = "_BoxMin", _BoxMaxId = "_BoxMax";

    public required ModelView _Model;

    [Dependency] readonly GameHideUIService? _GameHideUIService;

    readonly MeshRenderer _Renderer = new() { Enabled = false, Material = new Material("Outline"), CastsShadows = false };
    float _Strength;

    public bool IsShown => _Strength > 0;
    public Color Color { get; private set; }

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        // Starts each entity from nothing, which also makes UpdateView look up the colour again
        // for it.
        _Strength = 0;
    }

    public override void UpdateView(World world, Entity entity)
    {
        bool isWanted = world.IsEnabled<OutlineTag>(entity) && world.CheckLocalVisible(entity) && !world.Has<DeadTag>(entity)
            && _GameHideUIService?.IsHidded != true;
        // Looked up only while the strength is still 0, so the colour holds through the whole
        // showing, including the fade out.
        if (isWanted && !IsShown && world.TryGet(entity, out GameEntityId id))
            Color = HudKit.ColorOf(world.SideOf(id.Id, world.TeamOf(entity)));

        // With frames of 0.05 seconds each step is 0.25, so a full fade takes four frames.
        _Strength = Maths.MoveTowards(_Strength, isWanted ? 1 : 0, App.Clock.DeltaTime / FadeSeconds);
        _Renderer.Enabled = IsShown && _Model.Shown is not null;
        if (!_Renderer.Enabled)
            return;

        _Renderer.Mesh = _Model.Shown!.Far;
        var box = _Renderer.Mesh.Bounds;
        _Renderer.Values.Set(_BoxMinId, box.Min);
        _Renderer.Values.Set(_BoxMaxId, box.Max);
        _Renderer.Values.Set(_ColorId, Color.ToLinear().WithAlpha(_Strength));
        world.TryGet(entity, out OutlineTag outline);
        _Renderer.Values.Set(_AfloatId, outline.IsUnderWater ? 0 : 1);
        _Renderer.Values.Set(_ClearAirId, outline.IsBehindSmoke ? 0 : 1);
    }

    protected override void OnCreated() => Object.Add(_Renderer);
}
