/*
 * Works through the RemoveStatModificationIntention entities, destroying each after a single try,
 * and has RecalculateStatSystem rewrite the target's stats afterwards.
 */
namespace Zeph.Stats;

/// <summary>Takes the first modification with the requested id off its target's list.</summary>
public sealed class RemoveStatModificationSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<RemoveStatModificationIntention>())
        {
            Apply(World.Get<RemoveStatModificationIntention>(entity));
            World.Destroy(entity);
        }
    }

    void Apply(RemoveStatModificationIntention request)
    {
        if (!World.TryGetBuffer<StatModificationElement>(request.Target, out var modifications))
            return;

        // Asked for before the search, so an id that is not found causes a recalculation too.
        Later.Enable<RecalculateStatTag>(request.Target);
        for (var i = 0; i < modifications.Count; i++)
        {
            if (modifications[i].StatModificationId != request.StatModificationId)
                continue;

            // Only one entry goes: a request for B turns A, B, B into A, B.
            modifications.RemoveAt(i);
            return;
        }
    }
}
