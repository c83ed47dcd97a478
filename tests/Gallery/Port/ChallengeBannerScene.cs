using System.Collections;
using Quill.Composition;
using Quill.Online.Rooms;
using Quill.Protocol.Configs;
using Quill.Protocol.Messages;
using TamberLib.State.Commands;
using Zeph.Net;
using Zeph.Profile.Challenges;
using Zeph.Startup;

namespace Zeph.Gallery.Port;

[GalleryScene("challenge-banner", "challenges that are completed in a real battle, and the last ones over its result")]
sealed class ChallengeBannerScene : GalleryScene
{
    const float SecondsBetween = 4, FatalDamage = 20_000;
    const int BannersAtSea = 2;

    protected override void OnFirstFrame()
    {
        var start = new StartOptions(FirstContext.TeamBattle) { Autopilot = true };
        App.Routines.Start(CompleteChallenges(ProjectAppInitializationPoint.InitializeApplication(start)));
    }

    // The battle replaces this scene, so the routine belongs to the app.
    static IEnumerator CompleteChallenges(RootAppInitializer initializer)
    {
        yield return Wait.Until(() => initializer.IsSettled);
        foreach (var (index, challenge) in (Get<RookiePathService>().ActiveStage?.Challenges ?? []).Index())
        {
            yield return Wait.RealSeconds(SecondsBetween);
            SharedLogicCommand.ChallengeModule.ForceCompleteChallenge(challenge.Id, silent: false);
            if (index == BannersAtSea - 1)
                SinkEnemies();
        }
    }

    static void SinkEnemies()
    {
        var players = Get<PlayerConfigs>().Players;
        var own = players[Get<PlayerIdsService>().LocalShortPlayerId];
        foreach (var enemy in players.Where(player => player.Team != own.Team))
        {
            var hit = new DamageDataMessage { SourceId = own.Ships[0], VictimId = enemy.Ships[0], DamageAmount = FatalDamage };
            Get<IMessageSender>().SendMessage(hit, reliable: true);
        }
    }

    static T Get<T>() where T : class => CompositionRoot.Container.Require<T>();
}
