namespace Zeph.UI.UpgradeWheel;

/// <summary>For trying out the wheel on its object: feeds it lists of weights, one after the other, and spins it at random.</summary>
public sealed class TEMPUpgradeWheelWidgetInput : Component
{
    int _CurrentIndex;

    public required IReadOnlyList<float[]> Probabilities { get; init; }

    UpgradeWheelWidget Wheel => Object.Get<UpgradeWheelWidget>()!;

    public void ApplyCurrentInput(bool immediate)
    {
        Wheel.Restore();
        Wheel.SetProbabilities(Probabilities[_CurrentIndex], immediate, normalize: true);
    }

    public void ApplyNextInput()
    {
        _CurrentIndex = (_CurrentIndex + 1) % Probabilities.Count;
        ApplyCurrentInput(immediate: false);
    }

    public void Spin() => Wheel.Spin(SeededRandom.Looks.Range(0f, 1f));

    protected override void OnFirstFrame() => ApplyCurrentInput(immediate: true);
}
