namespace Zeph.Air.TakeOff;

/// <summary>The rules that runway and vertical start share.</summary>
static class TakeOffQueues
{
    /// <summary>The share of its run or climb that an airplane has behind it when the next one begins.</summary>
    const float Spacing = 0.2f;

    /// <summary>False for an airplane that was shot down or removed while it waited, and would block its queue for ever.</summary>
    public static bool CanTakeOff(this World world, Entity airplane) => world.IsLiving(airplane) && world.Has<TakeOffData>(airplane);

    public static bool HasMadeRoom(this World world, Entity ahead) => world.Get<TakeOffData>(ahead).Progress >= Spacing;

    /// <summary>From the next step on the airplane flies, and a moment later it collides.</summary>
    public static void EndTakeOff(this Changes later, Entity airplane)
    {
        later.Disable<TakeOffData>(airplane);
        later.Enable<CollisionEnableDelayData>(airplane);
    }
}
