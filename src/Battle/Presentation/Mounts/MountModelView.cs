using Quill.EcsView;
using Zeph.Core;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Presentation.Prefabs;

namespace Zeph.Presentation.Mounts;

/// <summary>Builds the model of a weapon or launcher once its carrier is known, since it wears that ship's paint.</summary>
public sealed class MountModelView : Component, IEntityView
{
    public required SceneObject ViewRoot;

    /// <summary>
    /// Receives the ship that carries it, if a ship does, the number of units that have room there, and the object to build below.
    /// </summary>
    public required Action<ShipItem?, int, SceneObject> Build;

    SceneObject? _Model;

    public void InitializeView(World world, Entity entity)
    {
        _Model = new SceneObject("Model", ViewRoot);
        var ship = world.TryGet(world.CarrierOf(entity), out View carrier) ? ViewItems.Find<ShipItem>(carrier.ViewId) : null;
        Build(ship, world.TryGet(entity, out ViewMaxCountData room) ? room.MaxViewCount : 1, _Model);
    }

    public void UpdateView(World world, Entity entity) { }

    public void CleanUpView(World world, Entity entity) => _Model?.Destroy();
}
