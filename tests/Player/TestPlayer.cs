using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.State.Commands;
using TamberLib.State.Formats;
using TamberLib.State.Modules;
using TamberLib.State.SaveSystem;
using TamberLib.Tables.Defs;
using VantorDI;

namespace TamberLib;

/// <summary>
/// A new player with all modules and a clock that the test sets. While it exists, <see cref="SharedLogicCommand"/> on this thread acts on
/// it, as in the game.
/// </summary>
public sealed class TestPlayer : ITimeProvider, IDisposable
{
    static readonly Lazy<Definitions> _Shipped = new(() => Definitions.Load(ContentFiles.Shipped));

    readonly Container _Outer = ContainerHolder.Container;
    readonly IFeature? _Features;

    /// <param name="change">Alters a copy of the game's definitions for this player.</param>
    public TestPlayer(Action<Definitions>? change = null, Guid? id = null, IFeature? features = null)
    {
        Defs = change is null ? ShippedDefinitions : Changed(change);
        _Features = features;
        Start(DefaultStateFactory.MakeDefaultState(id ?? new Guid("5a170e2e-0000-4000-8000-000000000001")));
    }

    /// <summary>Shared by all tests, which must not change them.</summary>
    public static Definitions ShippedDefinitions => _Shipped.Value;

    /// <summary>
    /// Items that fit a ship but have no price: the first lesson lends two, and two are the simplest of their kind, which come with a ship.
    /// </summary>
    public static IReadOnlyList<string> NeverSold { get; } =
        ["weapon_cannon_m_mark-45", "weapon_missile_m_harpoon_tutorial", "weapon_mine_s_urchel", "weapon_missile_l_grimholt"];

    public Definitions Defs { get; }

    public SharedLogicCore Logic { get; private set; } = null!;

    public MemoryStorage Storage { get; } = new();

    public BackendConnectionSettings Settings { get; } = new();

    /// <summary>The real time that the command processor's time-outs use.</summary>
    public Clock Clock { get; } = new();

    /// <summary>The time at which the next command happens.</summary>
    public DateTime Now { get; set; } = new(2027, 3, 10, 12, 0, 0, DateTimeKind.Utc);

    bool ITimeProvider.IsSynced => true;

    public T Get<T>() where T : class => Logic.GetModule<T>();

    /// <summary>Delivers the events of the commands so far, as the end of a frame does.</summary>
    public void FireEvents() => Logic.FireEvents();

    /// <summary>Continues with new modules, made from the saved bytes.</summary>
    public void Restart() => Start(Serializer.Deserialize<UserProfile>(Logic.SerializedState));

    /// <summary>Continues with new modules, made from this profile.</summary>
    public void Start(UserProfile profile)
    {
        Logic = new SharedLogicCore(profile, Defs, _Features);
        ContainerHolder.Container = new Container()
            .RegisterInstance<ISharedLogic>(Logic)
            .RegisterInstance<ITimeProvider>(this)
            .RegisterInstance<IStorage>(Storage)
            .RegisterInstance(Settings)
            .RegisterInstance(Clock)
            .RegisterSingleton<CommandProcessor>();
    }

    public void Dispose() => ContainerHolder.Container = _Outer;

    static Definitions Changed(Action<Definitions> change)
    {
        var defs = Definitions.Load(ContentFiles.Shipped);
        change(defs);
        defs.OnAfterDeserialize();
        return defs;
    }
}
