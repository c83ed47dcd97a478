using System.Collections;
using Quill.Composition;
using Quill.Extensions;
using Quill.Toolbox;
using TamberLib.Commands;
using Vantor.Interface;
using Zeph.Pass;
using Zeph.Pass.Parts;
using Zeph.Pass.Standalone;
using Zeph.Shop;
using Zeph.Startup;
using Zeph.Tests.Port;

namespace Zeph.Gallery.Port;

[GalleryScene("pass-parts", "what no screen places: the short bar, the bank, the plain list of challenges, a coming-soon button")]
sealed class PassPartsScene : GalleryScene
{
    const float Width = 1100;
    const int LevelsBetweenNodes = 8, AbovePanels = 40;

    protected override void OnFirstFrame()
    {
        var initializer = ProjectAppInitializationPoint.InitializeApplication(new StartOptions(FirstContext.Menu), FilledProfile.Fill);
        App.Routines.Start(Show(initializer));
    }

    // The port replaces this scene, so the routine belongs to the app.
    static IEnumerator Show(RootAppInitializer initializer)
    {
        yield return Wait.Until(() => initializer.IsSettled);
        yield return PortStops.ClearTheWay();
        PassStops.Advance();
        var pass = CompositionRoot.Container.Require<BattlePassService>();
        var page = Ui.Screen("Parts of the pass", order: AbovePanels).Shade(0.96f)
            .Column(20).Along(Anchor.Left, Width, 40, margin: 40);

        var levels = pass.Levels.Where(level => level.Level > 0 && level.Level % LevelsBetweenNodes == 0).ToList();
        BPProgressBarWidget.Build(page, Width, levels, pass.AllCurrentSeasonRewardsByLevel).SetExperience(pass.CurrentBPExperience);
        var bank = BPSeasonBankWidget.Build(page);
        bank.SoftAmount.Value = 155_000.ToSpacedString();
        bank.HardAmount.Value = "200";
        bank.KeysAmount.Value = "6";

        var list = PassWidget.Build<BPChallengesTab>(page.Scroll().Grow().Content.AsColumn());
        var buttons = page.Row(12);
        buttons.Button("Claim one by one", () => list.Start(list.ClaimOneByOne()));
        buttons.Button("Something that is coming soon").Add(new ComingSoonButton());
        SharedLogicCommand.ChallengeModule.ForceCompleteChallenge(pass.CurrentDailyChallenges[3].Id, silent: false);
    }
}
