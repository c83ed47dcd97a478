using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Somewhere round the middle of the map.</summary>
[UnusedByGame]
public sealed class RandomPosition : RandomPlace
{
    public Variable<float> Radius { get; init; } = new(0);

    protected override Vector3 Draw(in WorldMatrix unit) => Tree.Random.InsideUnitCircle().AtHeight(0) * Radius.Value;
}
