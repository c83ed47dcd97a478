using Zeph.Core;

namespace Zeph.Presentation;

/// <summary>The named places of a ship's model on which weapons may ride. Model and entity may arrive in either order.</summary>
public sealed class BonesView : ViewPart
{
    readonly Dictionary<string, Transform> _Bones = [];
    uint _GameId;

    public IReadOnlyDictionary<string, Transform> Bones => _Bones;
    public bool GameIdSet => _GameId != 0;
    public bool BonesSet => _Bones.Count > 0;
    public bool Initialized => GameIdSet && BonesSet;

    /// <summary>The first bone of an id stays for as long as its model does.</summary>
    public void RegisterBones(IEnumerable<(string Id, Transform Transform)>? bones)
    {
        foreach (var (id, bone) in bones ?? [])
        {
            if (!_Bones.GetValueOrDefault(id).IsAlive())
                _Bones[id] = bone;
        }

        Announce();
    }

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        foreach (var (id, bone) in _Bones)
        {
            if (!bone.IsAlive())
                _Bones.Remove(id);
        }

        _GameId = world.TryGet(entity, out GameEntityId gameId) ? gameId.Id : 0;
        Announce();
    }

    public override void CleanUpView(World world, Entity entity)
    {
        base.CleanUpView(world, entity);
        _GameId = 0;
    }

    void Announce()
    {
        if (Initialized)
            _SignalBus.FireSignal(new RegisterBonesSignal(_GameId));
    }
}
