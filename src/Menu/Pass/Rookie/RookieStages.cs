/*
 * Adds to RookiePathService the lookups that the widgets of the path share, so that numbering,
 * emblems, phases and order agree between them. Most take a stage id and go through the stage's
 * definition or the feature it opens. PhaseOf is the base of the rest: sorting, finding and
 * counting claimable challenges all rely on it. In the sorted list completed challenges get -1 and
 * claimed ones the largest integer, with the others between them by their index.
 */
using TamberLib.Fleet.Inventory;
using TamberLib.Progress.RookiePath;
using Zeph.Pass.Parts;
using Zeph.Profile.Challenges;

namespace Zeph.Pass.Rookie;

/// <summary>How the screens present a stage.</summary>
static class RookieStages
{
    extension(RookiePathService path)
    {
        public int IndexOf(string stageId) => path.RookiePathStageDefsDic[stageId].Index;

        public List<(string ItemId, int Count)> RewardsOf(string stageId) =>
            path.RookiePathRewards[path.RookiePathStageDefsDic[stageId].RewardId].AsItems();

        // The feature becomes the last part of the key, so a stage that opens another feature
        // needs a text under that key.
        public string OpensKey(string stageId) => "RookiePathPanel/Opens/" + path.GetFeatureOpenedBy(stageId);

        /// <summary>The icon and the colour of what the stage unlocks.</summary>
        public (string Icon, Color Tint) EmblemOf(string stageId) => path.GetFeatureOpenedBy(stageId) switch
        {
            Feature.BattlePassView => ("pass", Palette.OfRarity(nameof(Rarity.Rare))),
            Feature.OffersPreview => ("tag", Palette.OfRarity(nameof(Rarity.Uncommon))),
            Feature.RoulettePreview => ("wheel", Palette.OfRarity(nameof(Rarity.Legendary))),
            Feature.EventPreview => ("events", Palette.OfRarity(nameof(Rarity.Mythical))),
            _ => ("trophy", Palette.Info),
        };

        // Completion comes from the challenge service and the claim from the path, which looks it
        // up by stage and challenge together.
        public ChallengePhase PhaseOf(RookiePathChallengeDef challenge, ChallengeService challenges) =>
            ChallengeRow.PhaseOf(challenges.GetChallengeCompleted(challenge.Id), path.GetChallengeClaimed(challenge.StageId, challenge.Id));

        /// <summary>Claimable challenges come first, claimed ones last.</summary>
        public List<RookiePathChallengeDef> InOrderOfUrgency(RookiePathStage stage, ChallengeService challenges) =>
        [
            .. stage.Challenges.OrderBy(challenge => path.PhaseOf(challenge, challenges) switch
            {
                ChallengePhase.Completed => -1,
                ChallengePhase.Claimed => int.MaxValue,
                _ => challenge.Index,
            }),
        ];

        /// <summary>The first challenge of the active stage whose reward could be claimed now.</summary>
        public RookiePathChallengeDef? FirstClaimable(ChallengeService challenges) =>
            path.ActiveStage?.Challenges.FirstOrDefault(challenge => path.PhaseOf(challenge, challenges) == ChallengePhase.Completed);

        /// <summary>How many rewards of the active stage could be claimed now.</summary>
        public int CountClaimable(ChallengeService challenges)
        {
            if (path.ActiveStage is not { } stage)
                return 0;
            int due = stage.Challenges.Count(challenge => path.PhaseOf(challenge, challenges) == ChallengePhase.Completed);
            // A completed stage counts as 1, whatever is due: two claimable challenges give 2, but
            // 1 once the stage is complete.
            return path.GetStageCompleted(stage.Id) ? 1 : due;
        }
    }
}
