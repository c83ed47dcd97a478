/*
 * Plays the game at random from a fixed seed and fails as soon as the log holds an error. Each
 * round toggles a control, clicks something or reports damage, then nudges the mouse, steps some
 * frames and checks the log. Port and sea alternate by themselves, because ClickSomething goes for
 * the battle button whenever it is reachable. At the end everything held is released and the game
 * must still find its way to a port with a usable battle button. The trail of recent actions goes
 * into the failure message.
 */
using Quill.Composition;
using Quill.Protocol.Configs;
using Vantor.Controls;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Shell.Port;
using Zeph.Startup;
using Zeph.UI;

namespace Zeph.Tests.Battle;

/// <summary>
/// Presses and holds anything on keyboard, mouse and gamepad, in battles whose ships are sunk at random, and in the port between them.
/// </summary>
public abstract class BattleMonkeyTests(int seed)
{
    const int Presses = 500, RememberedPresses = 25, FramesASecond = 30;

    /// <summary>
    /// Frames to step after a press, at 30 a second: 0 puts the next press into the same frame, 150
    /// lets five seconds pass. The doubled 0 makes that case come up in two of nine draws.
    /// </summary>
    static readonly int[] _FramesAfterPress = [0, 0, 1, 2, 3, 8, 20, 60, 150];
    static readonly float[] _Damages = [10, 500, 1e7f];

    /// <summary>
    /// Actions, targets, mouse moves and waits all draw from this one sequence. A draw added or
    /// removed anywhere changes what follows it for the same seed.
    /// </summary>
    readonly Random _Dice = new(seed);
    readonly Queue<string> _Trail = [];

    [Fact]
    public void No_press_at_sea_logs_an_error_or_bars_the_way_to_port()
    {
        string ship = Pick([.. ItemCatalogue.Shipped.All<ShipItem>()]).Id;
        _Trail.Enqueue(ship);
        var options = new AppOptions { FrameSeconds = 1.0 / FramesASecond, Seed = seed };
        using var game = new BootedGame(new StartOptions(FirstContext.TeamBattle, ship), options: options);
        var input = game.App.Input;
        var controls = ControlsOf(input);
        for (int press = 0; press < Presses && !game.App.IsQuitting; press++)
        {
            // Of ten equally likely throws, 0 to 4 toggle a control, 5 to 7 click and 8 or 9 deal
            // damage.
            Remember(_Dice.Next(10) switch
            {
                < 5 => Toggle(Pick(controls)),
                < 8 => ClickSomething(game),
                _ => Hit(game),
            });
            input.MoveMouse(input.MousePosition + new Vector2(_Dice.Next(-99, 100), _Dice.Next(-99, 100)));
            game.App.Step(Pick(_FramesAfterPress));
            Check(game);
        }

        // A random press may quit the game, which is allowed; there is then no port left to return
        // to.
        if (game.App.IsQuitting)
            return;
        // Toggle leaves controls down, and one still held would go on acting during the way back
        // to port.
        input.ReleaseAll();
        game.Settle();
        if (game.App.Stage.Find<MainPanel>() is null)
            game.ReturnToPort();
        game.EscapeFromWindows();
        Check(game);
        Assert.True(game.Get<MainPanel>().PlayButton.IsReachable);
    }

    static Control[] ControlsOf(Input input) =>
    [
        .. Enum.GetValues<Key>().Select(key => input[key]), .. Enum.GetValues<PadButton>().Select(button => input[button]),
        .. Enum.GetValues<MouseButton>().Select(button => input[button]),
    ];

    /// <summary>
    /// Presses a control that is up and releases one that is down, so a control stays held until it
    /// happens to be drawn again and several can be down together.
    /// </summary>
    static string Toggle(Control control)
    {
        if (control.IsDown)
            control.Release();
        else
            control.Press();
        return control.Path;
    }

    T Pick<T>(IReadOnlyList<T> options) => options[_Dice.Next(options.Count)];

    string ClickSomething(BootedGame game)
    {
        // In port most ways lead away from the sea.
        if (game.App.Stage.Find<MainPanel>() is { PlayButton.IsReachable: true } port)
        {
            port.PlayButton.Click();
            return "to battle";
        }

        // Neither a missing nor an empty list can be drawn from, since Pick needs at least one
        // option.
        if (game.Controls is not { Count: > 0 } controls)
            return "nothing to click on";
        var target = Pick(controls);
        string name = $"{target.Object.Find<ScreenWidget>(Scope.Ancestors)?.GetType().Name} {target.Object.Name}";
        game.App.Input.MoveMouse(target.RectTransform.WorldRect.Center);
        game.Tap(MouseButton.Left, thenWait: 0);
        return name;
    }

    /// <summary>
    /// Reports damage to a random player's first ship, in the name of the first player found in
    /// another team. It needs players of two teams, or First throws; hence it does nothing during a
    /// switch of context or while no player list is registered.
    /// </summary>
    string Hit(BootedGame game)
    {
        if (game.Get<CompositionRoot>().SwitchInProgress || !CompositionRoot.Container.IsRegistred<PlayerConfigs>())
            return "nobody to hit";
        var players = game.Get<PlayerConfigs>().Players;
        var victim = Pick(players);
        uint enemy = players.First(player => player.Team != victim.Team).Ships[0];
        float damage = Pick(_Damages);
        RoomDamage.Report(enemy, victim.Ships[0], damage);
        return $"{damage} damage to {victim.Nickname}";
    }

    void Remember(string what)
    {
        _Trail.Enqueue(what);
        if (_Trail.Count > RememberedPresses)
            _Trail.Dequeue();
    }

    void Check(BootedGame game) => Assert.True(
        game.Log.Errors.Count == 0, $"{string.Join('\n', game.Log.Errors)}\nAfter:\n  {string.Join("\n  ", _Trail)}");
}

/// <summary>
/// The seed is fixed per class, so each class repeats its own sequence of draws from run to run.
/// </summary>
public sealed class FirstBattleMonkeyTests() : BattleMonkeyTests(seed: 1);

public sealed class SecondBattleMonkeyTests() : BattleMonkeyTests(seed: 2);
