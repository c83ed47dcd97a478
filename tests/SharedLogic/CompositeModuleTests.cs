using TamberLib.Progress.Players;
using TamberLib.State.Modules;
using VantorDI;

namespace TamberLib;

public sealed class CompositeModuleTests
{
    [Fact]
    public void Each_hosted_module_has_its_own_state_and_container_and_a_state_without_a_module_is_kept()
    {
        using var player = new TestPlayer();
        var first = Host(player, "north", "south");
        first.MakeDefaultState();
        first.Modules["north"].State.ReviewRating = 4;
        first.Modules["south"].State.ReviewRating = 5;

        var second = Host(player, "east", "south");
        second.SerializedState = first.SerializedState;
        Assert.Equal([("east", 0), ("south", 5)], second.Modules.Values.Select(guest => (guest.Name, guest.State.ReviewRating)));

        var third = Host(player, "north");
        third.SerializedState = second.SerializedState;
        Assert.Equal(4, third.Modules["north"].State.ReviewRating);
    }

    static Harbour Host(TestPlayer player, params string[] names)
    {
        var host = new Harbour(player.Logic, names);
        player.Logic.Container.Inject(host);
        return host;
    }

    sealed class Guest(ISharedLogic logic) : SharedLogicModule<ReviewModuleState>(logic)
    {
        [Dependency] readonly string _Name = null!;

        public string Name => _Name;
    }

    sealed class Harbour(ISharedLogic logic, string[] names) : CompositeModule<Guest>(logic)
    {
        protected override string[] GetModuleNames() => names;

        protected override void CustomizeDependencyInjectionContainer(string moduleName, Container container) =>
            container.RegisterInstance(moduleName);
    }
}
