using Quill.Protocol;

namespace Zeph.Stats;

/// <summary>Writes the stats of every entity whose modifications have changed.</summary>
public sealed class RecalculateStatSystem : EntitySystem
{
    readonly List<StatType> _Stats = [];

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<RecalculateStatTag, StatModificationElement, ModifiedStatElement>())
        {
            var modifications = World.Buffer<StatModificationElement>(entity).Span;
            var modified = World.Buffer<ModifiedStatElement>(entity);

            // A stat that was modified last time is written once more, so that it returns to its base.
            _Stats.Clear();
            foreach (var element in modified)
                _Stats.Add(element.StatType);
            foreach (var element in modifications)
            {
                if (!_Stats.Contains(element.StatType))
                    _Stats.Add(element.StatType);
            }

            modified.Clear();
            foreach (var stat in _Stats)
            {
                if (World.ModifyStat(entity, stat, modifications) > 0)
                    modified.Add(new ModifiedStatElement { StatType = stat });
            }

            World.Disable<RecalculateStatTag>(entity);
        }
    }
}
