using Zeph.Contexts;

namespace Zeph.Lifecycle.Spawning;

/// <summary>Fills the sockets of a new pawn with weapons and launchers, under one group entity for each weapon group.</summary>
public sealed partial class SpawnWeaponSystem : SpawningSystem
{
    [Dependency] readonly GameContextInfoService _GameContextInfoService = null!;
    [Dependency] readonly IAmmunitionService? _AmmunitionService;

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<SpawnWeaponIntention>())
        {
            var request = World.Get<SpawnWeaponIntention>(entity);
            World.Destroy(entity);
            foreach (var sockets in request.EquippedSockets.GroupBy(socket => socket.GroupId))
                if (sockets.First().ItemId is { Length: > 0 } itemId)
                    Attempt(itemId, made => SpawnSockets(request, [.. sockets], made));

            if (request.IsLocalPlayer || HasOnlyHiddenWeapons(request.PawnEntity))
                SelectGroups(request);
        }
    }

    /// <summary>
    /// Bots select the weapons that they fire by hand. A flame boat has none, and without a selection its flames would have no target.
    /// </summary>
    bool HasOnlyHiddenWeapons(Entity pawn)
    {
        if (!World.TryGetBuffer<SocketGroupElementData>(pawn, out var groups) || groups.IsEmpty)
            return false;
        foreach (var group in groups)
        {
            if (!World.Has<HiddenWeaponTag>(World.FirstWeaponOf(group.Entity)))
                return false;
        }

        return true;
    }

    void SpawnSockets(SpawnWeaponIntention request, List<SocketSpawnData> sockets, List<Entity> made)
    {
        var template = TemplateOf(sockets[0]);
        var groupTemplate = _EntityResourceLoader.LoadEntityPrefab(PrefabPaths.SocketGroup(sockets[0].SocketType));
        if (template.IsNull || groupTemplate.IsNull)
            return;

        var pawn = request.PawnEntity;
        bool isLocal = IsControlledByLocal(request.IsLocalPlayer, request.ShortPlayerId);
        var group = Instantiate(groupTemplate, made);
        InitGroup(group, template, sockets[0].GroupId, pawn);
        SetOwnershipTag(group, isLocal);

        List<Entity> items = [];
        foreach (var socket in sockets)
        {
            var item = Instantiate(template, made);
            InitSocketItem(item, socket, request, group);
            SetOwnershipTag(item, isLocal);
            _AmmunitionService?.UpdateWeapon(item);
            items.Add(item);
        }

        ProcessSocketGroup(group, items);
        made.ForEach(part => Link(pawn, part));
        World.Buffer<SocketGroupElementData>(pawn).Add(new SocketGroupElementData { Entity = group });
        if (World.Has<LandingLauncher>(template) || World.Has<LandingMotherShipPawnLauncher>(template))
            World.Add<LandingSourcePawn>(pawn);
    }

    void InitGroup(Entity group, Entity template, int groupId, Entity pawn)
    {
        World.Attach(group, pawn, TransformData.Identity);
        World.Get<SocketGroupId>(group).Id = groupId;
        World.Disable<SelectedSocketGroupTag>(group);
        World.Get<OwnerData>(group).Entity = pawn;

        Mark<UnguidedTorpedoLauncherTag, UnguidedTorpedoGroupTag>(template, group);
        Mark<FlamethrowerTag, FlamethrowerGroupTag>(template, group);
        Mark<LandingMotherShipPawnLauncher, LandingMotherShipPawnLauncherGroup>(template, group);
        if (!World.Has<LandingLauncher>(template))
            return;

        World.Add(group, new ActiveLandingZoneData { ActiveZoneId = ActiveLandingZoneData.NoZone });
        Copy<StraightLandingTag>(template, group);
        Copy<HelicopterLandingTag>(template, group);
    }

    void InitSocketItem(Entity item, SocketSpawnData socket, SpawnWeaponIntention request, Entity group)
    {
        var pawn = request.PawnEntity;
        int index = socket.SocketId;
        var places = World.Get<SpawnSocketItemData>(pawn);
        if ((uint)index >= places.SocketPositions.Length)
            throw new PlainException($"{World.Get<ItemIdData>(pawn).ItemId} has no socket {index}.");

        World.Get<ItemIdData>(item).ItemId = _StatsService.GetMainItemId(socket.ItemId);
        World.Get<SpriteData>(item).ItemId = _StatsService.GetMainItemId(socket.SpriteItemId ?? "");
        World.Get<GameEntityId>(item).Id = socket.GameId;
        World.Get<OwnerData>(item).Entity = group;
        World.Get<SocketCameraData>(item) = new()
        {
            AngleX = places.SocketCameraViewAngleX[index],
            AngleY = places.SocketCameraViewAngleY[index],
        };
        World.Get<ScaleViewData>(item) = new() { Scale = places.SocketViewScales[index], InvertAxis = places.SocketViewInvertAxis[index] };

        if (World.Has<PawnLauncher>(item))
            InitPawnLauncher(item, socket, request, places.SocketViewMaxCount[index], places.ShowDeckState[index]);
        else
            InitWeapon(item, socket, request, places.SocketRotationRanges[index]);

        World.Attach(item, group, new TransformData(places.SocketPositions[index], places.SocketRotations[index]));
        World.Get<TransformViewData>(item) = new(World.Get<WorldMatrix>(item));
        World.Disable<IsShootingTag>(item);
        World.Disable<SelectedWeaponTag>(item);
        World.Enable<WeaponAvailableTag>(item);
        Mark<ShipDiveData, PossibleUnderwaterTag>(pawn, item);

        var builtIn = World.Buffer<SocketOverrideElement>(pawn)[index].Entity;
        World.Get<OverrideWeaponData>(item).Entity = builtIn;
        Copy<BoneOnViewData>(builtIn, item);
        if (World.Has<SectorRestrictionData>(item))
            Copy<SectorRestrictionData>(builtIn, item);
    }

    /// <summary>Gives the group what its weapons share: locking on, the choice of targets and the sight.</summary>
    void ProcessSocketGroup(Entity group, List<Entity> items)
    {
        var first = items[0];
        bool aims = World.Has<WeaponRangeData>(first);
        if (aims)
        {
            Copy<FocusingData>(first, group);
            Copy<WeaponRangeData>(first, group);
        }
        World.Add(group, new WeaponCameraData { FovMult = aims ? World.Get<WeaponCameraData>(first).FovMult : 1 });
        Mark<WeaponTargetSlowUnlockData, WeaponTargetSlowUnlockData>(first, group);
        Copy<CrosshairTypeData>(first, group);
        Copy<HeavyRocketData>(first, group);
        Copy<AutoFireWeaponTag>(first, group);
        Copy<AutoAimWeaponTag>(first, group);
        if (World.Has<MachinegunTag>(first) || World.Has<FlamethrowerTag>(first))
        {
            World.Add<MachinegunShootingData>(group);
            World.Add<MachinegunShootingStatusChanged>(group);
            World.Disable<MachinegunShootingStatusChanged>(group);
        }

        foreach (var item in items)
        {
            World.Buffer<SocketItemElementData>(group).Add(new SocketItemElementData { Entity = item });
            // A weapon that needs no lock counts as locked from the start.
            World.Enable<WeaponTargetLockTag>(item, !World.Has<WeaponTargetLockData>(item));
            Copy<WeaponTargetLockData>(item, group);
            World.Remove<WeaponTargetLockData>(item);
            World.Remove<CrosshairTypeData>(item);
        }
    }

    /// <summary>Switches the automatic weapons on and, in a battle, selects the first of the others for the player.</summary>
    void SelectGroups(SpawnWeaponIntention request)
    {
        if (!World.TryGetBuffer<SocketGroupElementData>(request.PawnEntity, out var groups))
            return;

        int lowest = int.MaxValue;
        foreach (var group in groups)
        {
            int id = World.Get<SocketGroupId>(group.Entity).Id;
            if (World.Has<AutoFireWeaponTag>(group.Entity))
                World.CreateSelectedSocketGroupEntity(id, request.PawnGameId);
            else
                lowest = Math.Min(lowest, id);
        }

        if (_GameContextInfoService.CurrentContext == GameContextType.Game)
            World.CreateSelectedSocketGroupEntity(lowest, request.PawnGameId);
    }

    void Copy<T>(Entity from, Entity to) where T : struct, IComponent
    {
        if (World.TryGet(from, out T value))
            World.Add(to, value);
    }

    void Mark<TCause, TMark>(Entity from, Entity to) where TCause : IEntityData where TMark : struct, IComponent
    {
        if (World.Has<TCause>(from))
            World.Add<TMark>(to);
    }
}
