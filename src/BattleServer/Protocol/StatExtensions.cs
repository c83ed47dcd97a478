namespace Quill.Protocol;

/// <summary>The arithmetic of stat modifications. Percentages scale the base value, so they never compound.</summary>
public static class StatExtensions
{
    public delegate float ModificationDelegate(float currentValue, float modificationValue, float baseValue);

    /// <summary>The percentage is a fraction: 0.1 adds a tenth of the base value.</summary>
    public static float PercentageModification(float currentValue, float percentage, float baseValue) =>
        currentValue + percentage * baseValue;

    public static float NumericalModification(float currentValue, float numerical, float baseValue) => currentValue + numerical;

    public static float AbsolutModification(float currentValue, float absolute, float baseValue) => absolute;

    public static float Modify(this float value, StatModificationType modificationType, float modificationValue, float baseValue)
    {
        ModificationDelegate rule = modificationType switch
        {
            StatModificationType.NumericPercentage => PercentageModification,
            StatModificationType.NumericAbsolute => NumericalModification,
            StatModificationType.NumericReplacing => AbsolutModification,
            _ => throw new ArgumentOutOfRangeException(nameof(modificationType), modificationType, null),
        };
        return rule(value, modificationValue, baseValue);
    }
}
