/*
 * Declares a view for each unit in the catalogue that has a body, named by its MainItemId. Fill
 * adds the parts common to all units, then branches on the type of the body. Escorts get a ship's
 * hull from ShipViews and leave early. The others get their special parts from AirplaneViews or
 * LandingViews, followed by shared effects for death and collision.
 */
using Quill.EcsView;
using Zeph.Bots;
using Zeph.CameraControl;
using Zeph.EcsView;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Markers;
using Zeph.Models;
using Zeph.Models.Shapes;
using Zeph.Presentation.Aircraft;
using Zeph.Presentation.Visibility;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation.Prefabs;

/// <summary>The views of aircraft, landing units and escorts.</summary>
static class UnitViews
{
    const string Plain = PrefabEntityViewConfig.Folder;

    /// <summary>Metres ahead within which an aircraft sees through smoke, since it flies along the trails of its own missiles.</summary>
    const float SightThroughTrails = 80;

    /// <summary>
    /// Fill relies on this filter: it uses the body without a null check.
    /// </summary>
    public static IEnumerable<UnitItem> FirstTiers => ItemCatalogue.Shipped.All<UnitItem>().Where(unit => unit.Body is not null);

    [TemplateFamily(Plain)]
    static IEnumerable<Template> Units() => FirstTiers.Select(unit => ViewItems.View(Plain, unit.MainItemId, root => Fill(root, unit)));

    static void Fill(SceneObject root, UnitItem unit)
    {
        var body = unit.Body!;
        // The model must exist below the root before the branches run, since AddHull and the other
        // helpers attach parts to it.
        var model = ModelObjects.Unit(body.Model, root, onDemand: true);
        root.Add<TransformView>();
        root.Add(new HighResView { Item = unit, Model = model });
        root.Add<RawNetworkView>();
        root.Add(body is AirplaneBody
            ? new AirplaneVisibilityView { ViewRoot = model.Object, Fades = true }
            : new VisibilityView { ViewRoot = model.Object, Fades = true });
        CameraTargets.AddUnit(root, unit.Stats.PawnType, body.Model.Length);
        root.AddMarkers(unit);
        // An escort must return here. AddHull has already added a VfxDeathView, a ScorchView and a
        // ClearSightView, and going on would add a second death view and scorch view.
        if (body is EscortBody escort)
        {
            ShipViews.AddHull(root, model, new ShipLayout(EscortShape.Of(body.Model)), escort.Handling.MaxVelocity);
            root.Add(new BehaviorTreeOwnerEntityView { Trees = BehaviorTreeContainer.OfEscorts });
            return;
        }

        if (body is AirplaneBody)
            AirplaneViews.AddFlying(root, model, body.Model);

        if (body is HelicopterBody helicopter)
            LandingViews.AddHelicopter(root, model, helicopter);
        if (body is LandingVehicleBody vehicle)
            LandingViews.AddVehicle(root, model, vehicle);

        // The blast of an aircraft is small, or it would hide the fall.
        bool flies = body is AirplaneBody or HelicopterBody;
        // The scale of the falling wreck's effects: an aircraft of 4.6 metres gives 4.6 / 2.3 = 2.
        float size = body.Model.Length / AirplaneViews.PlainLength;
        root.Add(new VfxDeathView
        {
            VFXName = flies ? ViewCues.Shipped.Aircraft.Blast : EffectNames.Explosion,
            SFXName = ViewCues.Shipped.Wreck.BlastSfx,
            _IgnoreRotation = true,
        });
        root.Add(new VFXCollisionView { Cues = ViewCues.Shipped.Crash });
        root.Add<ScorchView>();
        // Landing vehicles skip this block, as they neither fall nor fly through smoke trails.
        if (flies)
        {
            root.Add(new FallingWreckView(ViewCues.Shipped.Aircraft, size));
            root.Add(new ClearSightView { Drift = SightThroughTrails });
        }

        root.Add<PawnCamouflageView>();
    }
}
