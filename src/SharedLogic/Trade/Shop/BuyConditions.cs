using System.Globalization;
using TamberLib.Progress.Players;

namespace TamberLib.Trade.Shop;

/// <summary>Checks one type of requirement.</summary>
public interface ICheckBuyCondition
{
    /// <summary>True when the requirement keeps the player from buying.</summary>
    bool CheckBuyCondition(ItemBuyRequirementDef def);
}

/// <summary>Blocks until the account has reached a level.</summary>
public sealed class CheckBuyConditionAvailabilityLevel : ICheckBuyCondition
{
    [Dependency] readonly AccountExperienceModule _AccountExperienceModule = null!;

    public bool CheckBuyCondition(ItemBuyRequirementDef def) =>
        _AccountExperienceModule.CurrentLevel < int.Parse(def.Value, CultureInfo.InvariantCulture);
}

/// <summary>Always blocks.</summary>
public sealed class CheckBuyConditionLock : ICheckBuyCondition
{
    public bool CheckBuyCondition(ItemBuyRequirementDef def) => true;
}
