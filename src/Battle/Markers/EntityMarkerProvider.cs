using Quill.EcsView;
using Quill.UI.Markers;
using Vantor.Drawing;
using Zeph.Core;
using Zeph.Hud.Widgets;
using Zeph.Lifecycle;

namespace Zeph.Markers;

/// <summary>A marker on an entity's view. It queries the world only when needed, and is never shown without its entity.</summary>
public abstract class EntityMarkerProvider<TWidget, TData> : MarkerProvider<TWidget, TData>, IEntityView
    where TWidget : MarkerWidget where TData : MarkerData, new()
{
    protected EntityMarkerProvider(MarkerLayer layer) => Layer = layer;

    protected World World { get; private set; } = null!;
    protected Entity Entity { get; private set; }

    /// <summary>The entity's id, kept here since a wreck loses it.</summary>
    protected uint GameId { get; private set; }

    /// <summary>The unit that obeys the local player, or the null entity.</summary>
    protected Entity Controlled => World.First<LocalPlayerControlTag>();

    /// <summary>The controlled unit, or else the one that the player watches, or the null entity.</summary>
    protected Entity Followed => Controlled is { IsNull: false } unit ? unit : World.First<CameraTargetTag>();

    /// <summary>The entity whose team counts; a group has no team itself.</summary>
    protected virtual Entity TeamMember => Entity;

    protected Side Side => World.SideOf(GameId, World.TeamOf(TeamMember));

    /// <summary>Anything behind the camera would be drawn mirrored.</summary>
    protected bool IsBeforeCamera => LiesBeforeCamera(Transform.Position);

    protected static bool LiesBeforeCamera(Vector3 place) =>
        Camera.Main?.Transform is { } camera && Vector3.Dot(place - camera.Position, camera.Forward) > 0;

    /// <summary>Measured from the followed unit, or else from the camera.</summary>
    protected float DistanceTo(Vector3 place)
    {
        var from = World.TryGet(Followed, out TransformData unit) ? unit.Position : Camera.Main?.Transform.Position ?? default;
        return Vector3.Distance(from, place);
    }

    public virtual void InitializeView(World world, Entity entity)
    {
        ContainerHolder.Container.Inject(this);
        World = world;
        Entity = entity;
        world.TryGet(entity, out GameEntityId id);
        GameId = id.Id;
    }

    public void UpdateView(World world, Entity entity) { }

    public virtual void CleanUpView(World world, Entity entity)
    {
        Entity = Entity.Null;
        Visible = false;
    }

    protected sealed override bool GetVisibility() => !Entity.IsNull && World.Exists(Entity) && World.Any<LocalPlayerData>() && IsShown();

    protected abstract bool IsShown();
}
