namespace Zeph.Localization;

/// <summary>The ids and text keys that code names.</summary>
public static partial class Constants
{
    public static class Currency
    {
        public const string CurrencySoft = "currency_soft";
        public const string CurrencyHard = "currency_hard";
        public const string CurrencyUpgrade = "currency_upgrade";
        public const string CurrencyUpgradeBoost = "currency_upgradeboost";
    }

    public static class PrepareGameStatusKeys
    {
        public const string ConnectingToGameServerStatusKey = "Matchmaking/ConnectingToGameServer";
        public const string InitializingPlayersSearchStatusKey = "Matchmaking/InitializingPlayersSearch";
        public const string SearchingForPlayersStatusKey = "Matchmaking/SearchingForPlayers";
        public const string ConnectingToBattleStatusKey = "Matchmaking/ConnectingToBattle";
        public const string LoadingTheBattleStatusKey = "Matchmaking/LoadingTheBattle";
    }
}
