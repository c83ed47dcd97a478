/*
 * Works through the AddStatModificationIntention entities: OnUpdate hands each request to Apply
 * and then destroys its entity, so that a request is tried once, whether or not Apply accepts it.
 */
using Quill.Protocol;

namespace Zeph.Stats;

/// <summary>Appends requested modifications to their targets' lists; a request whose target has gone is dropped.</summary>
public sealed class AddStatModificationSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<AddStatModificationIntention>())
        {
            Apply(World.Get<AddStatModificationIntention>(entity));
            World.Destroy(entity);
        }
    }

    void Apply(AddStatModificationIntention request)
    {
        if (request.ModificationType is StatModificationType.None || !Enum.IsDefined(request.ModificationType))
        {
            Log.Once(LogLevel.Warning, $"A modification of {request.StatType} is dropped: '{request.ModificationType}' is not a rule.");
            return;
        }

        if (!World.TryGetBuffer<StatModificationElement>(request.Target, out var modifications))
            return;

        modifications.Add(new StatModificationElement
        {
            StatModificationId = request.StatModificationId,
            ModificationType = request.ModificationType,
            StatType = request.StatType,
            ModificationValue = request.ModificationValue,
        });
        // RecalculateStatSystem visits only entities with this tag enabled; without it the new
        // entry would stand in the list and leave the stat as it was.
        Later.Enable<RecalculateStatTag>(request.Target);
    }
}
