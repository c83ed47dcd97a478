/*
 * Names the steps of loading and makes the keys of their texts. The constants are bare ids and not
 * yet keys, so they have to go through GetLoadingScreenKey: MenuLoadScene becomes
 * "LoadingStatus/MenuLoadScene".
 */
namespace Zeph.Localization;

public static partial class Constants
{
    public static class LoadingStatusKeys
    {
        public const string DefaultLoadingStatus = "DefaultLoadingStatus";
        public const string InitLogin = "InitLogin";
        public const string InitConnectToServer = "InitConnectToServer";
        public const string GameUnloadGame = "GameUnloadGame";
        public const string MenuStartLoad = "MenuStartLoad";
        public const string MenuLoadScene = "MenuLoadScene";
        public const string MenuLoadResources = "MenuLoadResources";
        public const string MenuPrepareServices = "MenuPrepareServices";
        public const string MenuInitialize = "MenuInitialize";
        public const string MenuLoadEnding = "MenuLoadEnding";

        public static string GetLoadingScreenKey(string statusId) => "LoadingStatus/" + statusId;
    }
}
