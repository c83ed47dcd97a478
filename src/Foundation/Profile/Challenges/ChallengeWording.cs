using Quill.Localization;
using Quill.Toolbox;
using TamberLib;
using TamberLib.Progress.Challenges;
using Vantor.Interface;
using Zeph.Localization;
using static TamberLib.Progress.Challenges.ChallengeType;

namespace Zeph.Profile.Challenges;

/// <summary>The texts of a challenge, wherever it is shown.</summary>
public static class ChallengeWording
{
    public const string ProgressKey = "Challenge/Progress";

    /// <summary>Shows the challenge's description in a label.</summary>
    public static Text Describes(this Text label, ChallengeDef def) => label.Says(
        def.DescriptionLocalizationId, def.CollectAmount.ToSpacedString(), new Parameter(def), def.ExceedTarget.ToSpacedString());

    public static Text SaysProgress(this Text label, int progress, int target) =>
        label.Says(ProgressKey, progress.ToSpacedString(), target.ToSpacedString());

    public static float ShareDone(this ChallengeDef def, int progress) =>
        def.CollectAmount <= 0 ? 1 : Maths.Clamp01((float)progress / def.CollectAmount);

    public static List<(string ItemId, int Count)> AsItems(this IEnumerable<ChallengeRewardDef> rows) =>
        [.. rows.Select(row => (row.RewardItemId, row.RewardCount))];

    /// <summary>The class of ships, kind of weapon or currency that a challenge requires; other qualifiers have no names.</summary>
    public static string LocalizeParameter(ChallengeDef def, ILocalization localization)
    {
        string? key = def.ChallengeType switch
        {
            FinishBattle or WinBattle or ApplyDamageByPawnType or ApplyDamageOneBattleByPawnType or TargetDamageInBattleByPawnType =>
                Constants.MenuStringKeys.GetShipTypeNameKey(def.ParameterValue),
            ApplyDamageByWeaponSlot or ApplyDamageOneBattleByWeaponSlot or TargetDamageInBattleByWeaponSlot or SuccessUpgrade =>
                Constants.MenuStringKeys.GetItemTypeNameKey(def.ParameterValue),
            SpendCurrency or HavingCurrency => Constants.SharedStringKeys.GetItemNameKey(def.ParameterValue),
            _ => null,
        };
        return key is null || def.ParameterValue == "" ? def.ParameterValue : localization.Get(key);
    }

    /// <summary>Looked up only when a description shows it, and again in each language.</summary>
    sealed class Parameter(ChallengeDef def)
    {
        public override string ToString() => LocalizeParameter(def, LocalizationService.Current);
    }
}
