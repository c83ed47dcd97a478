using Quill.Protocol;
using Zeph.Abilities;
using Zeph.Net;
using Zeph.Physics;

namespace Zeph.Hud.Hull;

/// <summary>Shows the fires, leaks and marks on the controlled unit. Of several of a kind, the one that ends last gives the time.</summary>
public sealed class LocalStatusEffectsPanelService : HudService
{
    [Dependency] readonly StatusEffectsPanelSettings _Panel = null!;
    [Dependency] readonly TimeSynchronizationService _TimeSynchronizationService = null!;

    protected override void Update()
    {
        var unit = Controlled;
        for (int i = 0; i < _Panel.Views.Count; i++)
            Show(_Panel.Views[i], unit);
    }

    void Show(StatusEffectUIView view, Entity unit)
    {
        int stacks = 0;
        ActiveStatusEffectData longest = default;

        // A fire does no harm under water, but burns on if the boat surfaces in time.
        bool isSmothered = view.Type is StatusEffectType.Fire && World.IsUnderWater(unit);
        if (!isSmothered && World.TryGetBuffer<ActiveStatusEffectData>(unit, out var effects))
        {
            foreach (var effect in effects)
            {
                if (effect.StatusEffectType != view.Type)
                    continue;
                if (stacks == 0 || Maths.TicksBetween(longest.EndTimestamp, effect.EndTimestamp) > 0)
                    longest = effect;
                stacks++;
            }
        }

        float length = Maths.TicksBetween(longest.StartTimestamp, longest.EndTimestamp);
        float left = Maths.TicksBetween(_TimeSynchronizationService.CurrentServerTimestamp, longest.EndTimestamp);
        view.UpdateProgress(length > 0 ? left / length : 0, stacks);
    }
}
