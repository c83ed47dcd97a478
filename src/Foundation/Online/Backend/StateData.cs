using Quill.Toolbox;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Progress.Players;
using TamberLib.State.Formats;
using TamberLib.State.Modules;
using TamberLib.Tables.Defs;

namespace Zeph.Online.Backend;

/// <summary>The progress of a profile.</summary>
/// <param name="Local">Whether it is this device's profile.</param>
public sealed record StateData(
    string Nickname, InventoryItemDef? BestShipDef, float Rank, int Level, int Experience,
    float ExperienceNormalized, string ExperienceView,
    bool Local)
{
    const float SameRank = 0.01f;

    public static StateData Of(UserProfile profile, Definitions defs, bool local)
    {
        var logic = new SharedLogicCore(profile.SafeClone(), defs);
        var ranks = logic.GetModule<ItemRankModule>();
        var inventory = logic.GetModule<InventoryModule>();
        string? best = logic.GetModule<ShipModule>().ShipItems.Where(ship => ranks.GetItemRank(ship) > 0).MaxBy(ranks.GetItemRank);
        var account = logic.GetModule<AccountExperienceModule>();
        string experience = account.Experience.ToSpacedString();
        return new StateData(
            logic.GetModule<NicknameModule>().Username,
            BestShipDef: best is null ? null : inventory.GetDef(inventory.GetTemplateId(best)),
            Rank: best is null ? 0 : (float)ranks.GetItemRank(best),
            account.CurrentLevel,
            account.Experience,
            ExperienceNormalized: account.IsMaxLevel ? 1 : (float)account.Experience / account.NextLevelExperience,
            ExperienceView: account.IsMaxLevel ? experience : $"{experience} / {account.NextLevelExperience.ToSpacedString()}",
            local);
    }

    /// <summary>By rank, then level, then experience.</summary>
    public bool IsAheadOf(StateData other) => MathF.Abs(Rank - other.Rank) > SameRank
        ? Rank > other.Rank
        : (Level, Experience).CompareTo((other.Level, other.Experience)) > 0;
}
