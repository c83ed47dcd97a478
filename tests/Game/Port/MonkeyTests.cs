namespace Zeph.Tests.Port;

/// <summary>Twenty thousand presses in all, divided among classes so that they run in parallel.</summary>
public abstract class MonkeyTests(int seed, bool ownsEverything)
{
    [Fact]
    public void No_press_logs_an_error_pays_twice_or_bars_the_way_home()
    {
        using var monkey = new Monkey(seed, ownsEverything);
        monkey.Press(5_000);
        TestContext.Current.TestOutputHelper!.WriteLine(string.Join(' ', monkey.Visited));
        Assert.Superset(new HashSet<string> { "ShopUIState", "ShipChooseUIState", "SettingsUIState" }, monkey.Visited);
    }
}

public sealed class NewMonkeyTests() : MonkeyTests(seed: 1, ownsEverything: false);

public sealed class OtherNewMonkeyTests() : MonkeyTests(seed: 2, ownsEverything: false);

public sealed class RichMonkeyTests() : MonkeyTests(seed: 3, ownsEverything: true);

public sealed class OtherRichMonkeyTests() : MonkeyTests(seed: 4, ownsEverything: true);
