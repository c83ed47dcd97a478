using System.Collections;
using Quill.Composition;
using TamberLib.State.Commands;
using Zeph.Profile.Challenges;
using Zeph.Startup;
using Zeph.Tests;

namespace Zeph.Gallery.Port;

[GalleryScene("challenge-banner", "challenges that are completed in a real battle, and the last ones over its result")]
sealed class ChallengeBannerScene : GalleryScene
{
    const float SecondsBetween = 4;
    const int BannersAtSea = 2;

    protected override void OnFirstFrame()
    {
        var start = new StartOptions(FirstContext.TeamBattle) { Autopilot = true };
        App.Routines.Start(CompleteChallenges(ProjectAppInitializationPoint.InitializeApplication(start)));
    }

    /// <summary>This routine belongs to the app, because the battle replaces the scene.</summary>
    static IEnumerator CompleteChallenges(RootAppInitializer initializer)
    {
        yield return Wait.Until(() => initializer.IsSettled);
        foreach (var (index, challenge) in (Get<RookiePathService>().ActiveStage?.Challenges ?? []).Index())
        {
            yield return Wait.RealSeconds(SecondsBetween);
            SharedLogicCommand.ChallengeModule.ForceCompleteChallenge(challenge.Id, silent: false);
            if (index == BannersAtSea - 1)
                RoomDamage.SinkEnemies();
        }
    }

    static T Get<T>() where T : class => CompositionRoot.Container.Require<T>();
}
