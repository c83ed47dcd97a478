/*
 * Fills a container with the services and configurations that spawning pawns needs.
 * LoadPawnServices puts the item storage and the game context in first, then takes the rest
 * through Load one by one, and finally registers the path generators with the stats service loaded
 * on the way.
 */
using Quill.Configs;
using Quill.Rendering.Effects;
using Quill.Services;
using Quill.Toolbox;
using VantorDI;
using Zeph.Air;
using Zeph.Audio;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Items.Stats;
using Zeph.Lifecycle;
using Zeph.Net.Pawns;
using Zeph.Net.Shooting;
using Zeph.Presentation;
using Zeph.Profile.Inventory;
using Zeph.Rendering.Effects;

namespace Zeph.Tests;

/// <summary>The services without which no pawn can be spawned, for worlds that a test builds without the game's contexts.</summary>
public static class PawnServices
{
    /// <summary>Needs the world and the signal bus in the container.</summary>
    public static void LoadPawnServices(this Container container, GameContextType context = GameContextType.Game)
    {
        // Load registers the storage under its own class; this adds the interface, for whatever
        // asks for that.
        container.RegisterInstance<IConfigStorageStrategy>(container.Load(new ItemConfigStorage()));
        container.Load(new GameContextInfoService()).SetMode(context);
        // The order counts: each entry is registered, injected and loaded before the next is
        // registered, so a new service belongs after those it depends on.
        object[] services =
        [
            new SceneObject("Events").Add<VantorEventProvider>(), new SceneObjectHierarchyService(),
            Config<SatelliteZoneConfig>(), Config<HelicoptersSettings>(), Config<GlobalVFXFilterSettings>(),
            new StatsService(), new BuffStatService(), new StatControllerService(), new EntityResourceLoader(), new MainPawnService(),
            new SatelliteService(), new HealthService(), new ProjectileHistoryService(), new ShootService(), new AmmoDetonationService(),
            new PredictedDamageToLocalSystem(), new LandingSpawnService(), new AudioService(),
            new VisualEffectService(), new FilteredVisualEffectService(), new WeaponHitEffectInfoService(),
        ];
        foreach (object service in services)
            container.Load(service);
        foreach (var type in (StatItemType[])[StatItemType.Weapon, StatItemType.Ability, StatItemType.Pawn])
            container.Require<StatsService>().RegisterPathGenerator(new StatConfigPathGenerator(), type);
    }

    /// <summary>Registers a service under its own class, injects it and loads it.</summary>
    public static T Load<T>(this Container container, T service) where T : class
    {
        // The runtime type is needed because T is just object when the loop above calls this.
        container.RegisterInstance(service, service.GetType());
        // Injection comes before loading, so Load can use the dependencies. Objects that are not
        // loadable, such as plain configurations, are only registered and injected.
        container.Inject(service);
        (service as ILoadableService)?.Load();
        return service;
    }

    /// <summary>
    /// The asset must bear the name of its class, as in Config/HelicoptersSettings.
    /// </summary>
    static T Config<T>() where T : class => Resources.Load<T>("Config/" + typeof(T).Name)!;
}
