/*
 * Assembles the list of configuration records for a found match, from the matchmaker's data, the
 * match rules and the start parameters. DescribePlayers sends every player's ships through one
 * LoadoutExpansion, which collects ships, vehicles, weapons and the rest in its lists while
 * handing back ship ids. Build then puts those lists into records next to the plain settings. The
 * players must therefore be described before the lists are complete.
 */
using Quill.Net;
using Quill.Protocol;
using Quill.Protocol.Configs;
using TamberLib.Collections;
using TamberLib.Progress.Players;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Online.Matchmaking;

namespace Zeph.Net;

/// <summary>Describes the match that has been found, for its room and all its clients. The bots must have their ships by then.</summary>
public sealed class ClientConfigsServiceImplementation : ClientConfigsService
{
    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;
    [Dependency] readonly MatchRules _MatchRules = null!;
    [Dependency] readonly RespawnSettings _RespawnSettings = null!;
    [Dependency] readonly GameStartParameters _GameStartParameters = null!;
    [Dependency] readonly List<BotNicknameDef> _BotNicknameDefs = null!;

    /// <summary>
    /// Built on first reading and then kept, so later changes to the match are not seen. Keeping it
    /// also matters because bot names are drawn at random: a second build could name the bots
    /// differently from the first.
    /// </summary>
    public override IReadOnlyList<object> Configs => field ??= Build();

    object[] Build()
    {
        var fleet = new LoadoutExpansion();
        // The expansion is created with new, so its services must be injected before the first
        // player is added.
        _Container.Inject(fleet);
        var players = DescribePlayers(fleet);
        byte mode = (byte)_GameStartParameters.GameModeIndex;
        // With no teams the team size is given as 0, which avoids a division by zero. Otherwise it
        // is a whole-number division: 10 players in 2 teams make 5.
        int teams = _MatchmakerMatchInfo.TeamsCount;
        return
        [
            new LoadingConfig
            {
                LoadingTimeoutMs = _MatchRules.LoadingTimeoutMs,
                StartMatchTimeoutMs = _MatchRules.StartMatchTimeoutMs,
                ManualStartMatch = mode == GameMode.TutorialGameMode,
            },
            new GameModeConfig { GameModeIndex = mode },
            new MatchDifficultyConfig { MatchDifficulty = _MatchmakerMatchInfo.MatchDifficulty },
            new RespawnConfig { RespawnTime = _RespawnSettings.RespawnTimeInSeconds },
            new TeamConfig { TeamsCount = (byte)teams, PLayersInTeam = (byte)(teams == 0 ? 0 : players.Count / teams) },
            new PlayerConfigs { Players = players },
            new ShipConfigs { Ships = fleet.Ships },
            new VehicleConfigs { Vehicles = fleet.Vehicles },
            new WeaponConfigs { Weapons = fleet.Weapons },
            new AbilityConfigs { Abilities = fleet.Abilities },
            new HealthConfig { HealthInfos = fleet.Health },
            new SquadronConfig { Squadrons = fleet.Squadrons },
            new LandingZoneConfigs { LandingZones = DescribeLandingZones() },
            new LandingAmmunitionSourcesConfig { Sources = fleet.LandingSources },
            new SatelliteConfig { Satellites = fleet.Satellites },
            new TimeConfig { GameTime = _MatchRules.GameTime },
        ];
    }

    List<BasePlayerInfo> DescribePlayers(LoadoutExpansion fleet)
    {
        // A player's position in the list becomes the short id inside every game id, so the number
        // of players is checked before any id is made.
        if (_MatchmakerMatchInfo.Players.Count > PlayerTurns.Count)
            throw new PlainException($"A battle takes {PlayerTurns.Count} players, not {_MatchmakerMatchInfo.Players.Count}.");
        var captains = _MatchmakerMatchInfo.Players.Where(player => !player.IsBot).Select(player => player.Nickname);
        // Names used by human players are taken out, ignoring case. Except also drops duplicates
        // among the defined names, so removing a drawn name once is enough to keep it from coming
        // up again.
        var freeNames = _BotNicknameDefs.Select(name => name.Nickname).Except(captains, StringComparer.OrdinalIgnoreCase).ToList();
        return
        [
            .. _MatchmakerMatchInfo.Players.Select((player, shortId) => new BasePlayerInfo
            {
                Id = player.Id,
                IsBot = player.IsBot,
                Team = player.Team,
                Nickname = NameOf(player, freeNames),
                Ships = fleet.AddPlayer((byte)shortId, player.Ships),
            }),
        ];
    }

    /// <summary>A matchmaker only numbers its bots. Each gets a name that nobody else has.</summary>
    static string NameOf(MatchPlayerData player, List<string> freeNames)
    {
        // The given nickname stays for a human, for a bot whose nickname does not contain "bot" in
        // any case, and for a bot that comes when the free names have run out.
        if (!player.IsBot || freeNames.Count == 0 || !player.Nickname.Contains("bot", StringComparison.OrdinalIgnoreCase))
            return player.Nickname;
        string name = freeNames.RandomElement();
        // The list is shared by all calls for this match, so removing the name here is what keeps
        // two bots from drawing the same one.
        freeNames.Remove(name);
        return name;
    }

    List<BaseLandingZoneInfo> DescribeLandingZones()
    {
        // A forced scene takes precedence over the map that the matchmaker chose. If no layout is
        // found for the map, the list of zones comes out empty.
        string map = _GameStartParameters.ForceScene ? _GameStartParameters.Scene.ToString() : _MatchmakerMatchInfo.Map;
        return [.. LandingPointsConfig.Of(map).LandingZones.Select(Describe)];
    }

    static BaseLandingZoneInfo Describe(LandingZoneConfig zone) =>
        new() { LandingZoneId = zone.LandingZoneId, LandingPoints = [.. zone.LandingPoints] };
}
