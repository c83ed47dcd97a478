using Quill.Composition;
using Quill.Protocol.Snapshots;
using Vantor.Controls;
using Vantor.Interface;
using Zeph.FirstShip;
using Zeph.Match;
using Zeph.Profile.Tutorials;
using Zeph.Tutorials;

namespace Zeph.Tests.Lessons;

public enum Hands { Mouse, Keys, Gamepad }

/// <summary>A new player from the choice of the first ship on, who presses whatever control a lesson lights up.</summary>
static class Newcomer
{
    const int MaxPressesInLesson = 16;

    extension(BootedGame game)
    {
        /// <summary>The lesson step that is running in port, if any.</summary>
        public MenuTutorialStep? PortStep => (MenuTutorialStep?)(
            CompositionRoot.Container.Resolve<EquipItemTutorialService>()?.CurrentStep
            ?? CompositionRoot.Container.Resolve<RookiePathTutorialService>()?.CurrentStep);

        public bool IsShaded => CompositionRoot.Container.Resolve<TutorialHighlighterService>() is { IsShaded: true };

        /// <summary>Looks at the ship of one card from close up.</summary>
        public void LookAtShip(int card) => game.Click(game.Get<StartShipsListPanelService>().Cards[card], thenWait: 0.6f);

        /// <summary>Takes a free ship; it ends with her first battle loaded.</summary>
        public void ChooseFirstShip(int card = 0)
        {
            game.Wait();
            game.LookAtShip(card);
            game.Click(game.Get<ApplySelectedShipPanel>().ToBattleButton);
            game.Settle();
        }

        /// <summary>Does what the lesson in port asks until it is over. The one on equipment ends with a battle loaded.</summary>
        /// <param name="beforeEachPress">Receives the lit control; returning false ends the walk there.</param>
        public void WalkPortLesson(Hands hands = Hands.Mouse, Func<Selectable, bool>? beforeEachPress = null)
        {
            for (int presses = 0; game.WaitForLight() is { } lit; presses++)
            {
                Assert.True(presses < MaxPressesInLesson, $"{game.PortStep?.StepId} does not end");
                if (beforeEachPress?.Invoke(lit) == false)
                    return;
                if (game.PortStep?.Highlighted != lit)
                    continue;

                bool showsKey = lit.Object.Find<KeyHint>(Scope.Descendants) is not null;
                if (hands == Hands.Mouse)
                    game.Click(lit);
                else if (hands == Hands.Keys)
                    game.Tap(showsKey ? Key.Space : Key.Enter);
                else
                    game.Tap(showsKey ? PadButton.ButtonWest : PadButton.ButtonSouth);
            }

            game.Settle();
        }

        /// <summary>Has the room sink the other team, which is no player input but saves minutes, and leaves through the result.</summary>
        public void WinAndReturnToPort()
        {
            var match = game.Get<GameStateService>();
            game.RunUntil(() => match.CurrentGameState == GameState.InProgress);
            RoomDamage.SinkEnemies();
            game.RunUntil(() => match.CurrentGameState == GameState.Finished);
            game.LeaveThroughResult();
        }

        /// <summary>Goes on from the end of a battle, which leads to the port while a lesson waits there.</summary>
        public void LeaveThroughResult()
        {
            for (int presses = 0; !game.Get<CompositionRoot>().SwitchInProgress; presses++)
            {
                Assert.True(presses < 30, "The result does not lead to the port");
                game.Tap(Key.Space, thenWait: 0.8f);
            }

            game.Settle();
        }

        /// <summary>Null once the lesson is over.</summary>
        Selectable? WaitForLight()
        {
            bool isLit = game.App.RunUntil(() => game.PortStep is null or { Highlighted.IsReachable: true }, limitSeconds: 10);
            Assert.True(isLit, $"{game.PortStep?.StepId} lights nothing that can be pressed");
            return game.PortStep?.Highlighted;
        }
    }
}
