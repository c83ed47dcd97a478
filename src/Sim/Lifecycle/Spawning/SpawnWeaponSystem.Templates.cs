using Quill.EcsView;

namespace Zeph.Lifecycle.Spawning;

public sealed partial class SpawnWeaponSystem
{
    readonly Dictionary<(Entity Own, Entity Model), Entity> _Disguises = [];

    Entity TemplateOf(SocketSpawnData socket)
    {
        var own = TemplateOf(PrefabPaths.Weapons, socket.ItemId);
        if (string.IsNullOrEmpty(socket.OverrideItemId) || socket.OverrideItemId == socket.ItemId)
            return own;

        var model = TemplateOf(PrefabPaths.Weapons, socket.OverrideItemId);
        if (own.IsNull || model.IsNull)
            return Entity.Null;

        if (!_Disguises.TryGetValue((own, model), out var disguise))
        {
            disguise = OverrideWeaponComponents(own, model);
            _Disguises.Add((own, model), disguise);
        }

        return disguise;
    }

    /// <summary>A template that shoots like one weapon and looks like another. It is a copy, as other ships carry the original.</summary>
    Entity OverrideWeaponComponents(Entity own, Entity model)
    {
        var disguise = World.CopyPrototype(model);
        Copy<FiredProjectileData>(own, disguise);
        Copy<ShootDataPrefabData>(own, disguise);
        Copy<CrosshairTypeData>(own, disguise);
        Copy<WeaponCameraData>(own, disguise);
        OverrideData<UnguidedTorpedoLauncherTag>(own, disguise);
        OverrideData<TorpedoLauncherTag>(own, disguise);
        OverrideData<SectorRestrictionData>(own, disguise);
        OverrideData<ShootSectorData>(own, disguise);

        if (World.Has<RocketLauncherTag>(own) && World.Has<RocketLauncherTag>(disguise))
        {
            World.Add(disguise, new RocketLaunchData { LaunchType = RocketLaunchType.GasDynamic });
            OverrideData<ProjectileDelayMovementData>(own, disguise);
            OverrideData<UnderwaterFireTag>(own, disguise);
            OverrideData<HeavyRocketData>(own, disguise);
        }

        World.Add(disguise, new SourceItemView { ViewId = World.Get<View>(own).ViewId });
        return disguise;
    }

    void OverrideData<T>(Entity own, Entity disguise) where T : struct, IComponent
    {
        World.Remove<T>(disguise);
        Copy<T>(own, disguise);
    }
}
