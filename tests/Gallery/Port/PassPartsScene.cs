using System.Collections;
using Quill.Composition;
using TamberLib.State.Commands;
using Vantor.Interface;
using Zeph.Pass;
using Zeph.Pass.Dailies;
using Zeph.Startup;
using Zeph.Tests.Port;

namespace Zeph.Gallery.Port;

[GalleryScene("pass-parts", "the plain list of challenges, which no screen uses")]
sealed class PassPartsScene : GalleryScene
{
    const float Width = 1100;
    const int AbovePanels = 40;

    protected override void OnFirstFrame()
    {
        var initializer = ProjectAppInitializationPoint.InitializeApplication(new StartOptions(FirstContext.Menu), FilledProfile.Fill);
        App.Routines.Start(Show(initializer));
    }

    /// <summary>This routine belongs to the app, because the port replaces the scene.</summary>
    static IEnumerator Show(RootAppInitializer initializer)
    {
        yield return Wait.Until(() => initializer.IsSettled);
        yield return PortStops.ClearTheWay();
        PassStops.Advance();
        var pass = CompositionRoot.Container.Require<BattlePassService>();
        var page = Ui.Screen("Parts of the pass", order: AbovePanels).Shade(0.96f)
            .Column(20).Along(Anchor.Left, Width, 40, margin: 40);

        var list = new BPChallengesTab(page.Scroll().Grow().Content.AsColumn());
        page.Button("Claim one by one", () => list.Start(list.ClaimOneByOne()));
        SharedLogicCommand.ChallengeModule.ForceCompleteChallenge(pass.CurrentDailyChallenges[3].Id, silent: false);
    }
}
