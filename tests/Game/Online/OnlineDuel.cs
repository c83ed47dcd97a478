using Quill.Tests;
using Zeph.Abilities;
using Zeph.Air;
using Zeph.Contexts;
using Zeph.Models.Land;
using Zeph.Startup;
using Zeph.Tests.Landings;
using Zeph.Weapons;

namespace Zeph.Tests.Online;

/// <summary>
/// Two enemies off a beach of the archipelago, each in a game of its own. They fire only what a test asks for, or fight by themselves.
/// </summary>
sealed class OnlineDuel : IDisposable
{
    readonly Barrier _Party = new(2);

    /// <param name="fightsByItself">With bots at the helm that fight as well as any.</param>
    public OnlineDuel(PlacedShip first, PlacedShip second, bool fightsByItself = false)
    {
        var start = new StartOptions(FirstContext.TeamBattle) { Map = Scenes.map_1_archipelago, Autopilot = fightsByItself };
        if (fightsByItself)
            start = start with { Debug = new DebugParameters(DebugMode: true) { SkillLevel = (true, 1), BotDifficulty = (true, 2) } };
        var fleet = new StagedFleet(first, second with { Team = 1 });
        Players = [.. Enumerable.Range(0, 2).Select(_ => new OnlinePlayer(Servers.Address, start, _Party, beforeTask: fleet.BeforeTask))];
        Array.ForEach(Players, player => player.AwaitBattle());
        if (!fightsByItself)
            Array.ForEach(Players, player => player.Do(Disarm));
    }

    public static LandingZone Beach { get; } = Beachhead.LayoutOf(Scenes.map_1_archipelago).LandingZones[0];

    public TestServers Servers { get; } = new("--gather", "3");
    public OnlinePlayer[] Players { get; }

    /// <summary>Whoever commands the first ship, or the second.</summary>
    public OnlinePlayer CaptainOf(byte ship) => Players.Single(player => player.Player == ship);

    /// <param name="along">Metres along the beach.</param>
    /// <param name="away">Metres out to sea.</param>
    public static PlacedShip Offshore(string ship, float along, float away)
    {
        var place = Beach.Site.Moved(new Vector2(along, away)).Place;
        return new PlacedShip(ship, place.X, place.Y, Beach.Heading);
    }

    public void Dispose()
    {
        Array.ForEach(Players, player => player.Dispose());
        Servers.Dispose();
        _Party.Dispose();
    }

    /// <summary>Guns are empty, and abilities need no waiting.</summary>
    static void Disarm()
    {
        var world = OnlinePlayer.World;
        foreach (var ability in world.Each<AbilityTag, RechargingData>())
            world.Get<RechargingData>(ability).RechargeTime = 0.1f;
        foreach (var gun in world.Each<WeaponMagasinData, AmmunitionData>().ToList().Where(gun => !world.Has<PawnLauncher>(gun)))
        {
            world.Get<AmmunitionData>(gun) = default;
            world.Get<WeaponMagasinData>(gun).CurrentMagasin = 0;
        }
    }
}
