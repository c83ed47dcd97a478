namespace Zeph.Weapons;

/// <summary>Asks for another weapon group.</summary>
public static class SocketGroupExtension
{
    /// <summary>Replaces an equal request that still waits, so that those for a sunk pawn do not pile up.</summary>
    public static void CreateSelectedSocketGroupEntity(this World world, int groupId, uint gameEntityId)
    {
        int order = 0;
        foreach (var waiting in world.Each<SelectionOrderData>())
        {
            order = Math.Max(order, world.Get<SelectionOrderData>(waiting).Order + 1);
            if (world.Get<TargetGameEntityId>(waiting).Id == gameEntityId && world.Get<SelectedWeaponGroupData>(waiting).Id == groupId)
                world.Destroy(waiting);
        }

        var request = world.Create(new SelectedWeaponGroupData { Id = groupId });
        world.Add(request, new TargetGameEntityId { Id = gameEntityId });
        world.Add(request, new SelectionOrderData { Order = order });
    }

    /// <summary>
    /// A member of a squadron selects what its leader has selected. Members that another client runs keep what they were last seen to fire.
    /// </summary>
    public static void ShareWeaponGroup(this World world, Entity leader, Entity member)
    {
        int group = world.Get<SelectedWeaponGroupData>(leader).Id;
        if (world.Get<SelectedWeaponGroupData>(member).Id != group && world.Has<LocalTag>(member))
            world.CreateSelectedSocketGroupEntity(group, world.Get<GameEntityId>(member).Id);
    }

    /// <summary>Selects what another client has just fired or launched, since its selections are not sent.</summary>
    public static void SelectGroupOf(this World world, Entity item)
    {
        var group = world.OwnerOf(item);
        if (!world.IsEnabled<SelectedSocketGroupTag>(group) && world.TryGet(world.OwnerOf(group), out GameEntityId pawn))
            world.CreateSelectedSocketGroupEntity(world.Get<SocketGroupId>(group).Id, pawn.Id);
    }
}

/// <summary>Asks weapons to reload before their magazines are empty.</summary>
public static class RechargingExtension
{
    public static void RechargeWeaponGroup(this World world, Entity groupEntity)
    {
        foreach (var weapon in world.WeaponsOf(groupEntity))
            world.CreateRechargingEntity(weapon);
    }

    public static void CreateRechargingEntity(this World world, Entity weapon) => world.Create(new WeaponRechargeData { Entity = weapon });
}

/// <summary>Asks torpedo tubes to change between their wide and their narrow spread.</summary>
public static class WeaponSectorAngleExtension
{
    public static void ChangeSectorAngleWeaponGroup(this World world, Entity groupEntity)
    {
        foreach (var weapon in world.WeaponsOf(groupEntity))
            world.CreateChangeSectorAngleEntity(weapon);
    }

    public static void CreateChangeSectorAngleEntity(this World world, Entity weapon) =>
        world.Create(new WeaponChangeSectorData { Entity = weapon });
}

file static class Groups
{
    public static IEnumerable<Entity> WeaponsOf(this World world, Entity group)
    {
        if (!world.TryGetBuffer<SocketItemElementData>(group, out var items))
            yield break;
        for (int index = 0; index < items.Count; index++)
        {
            if (world.Has<WorldMatrix>(items[index].Entity))
                yield return items[index].Entity;
        }
    }
}
