/*
 * Tests that config items keep their ids through JSON and that a link finds its item by id through
 * the global container. Both read their configs from inline JSON with the content options.
 */
using System.Text.Json;
using Quill.Configs;
using VantorDI;

namespace Quill;

public sealed class ConfigLinkTests
{
    [Fact]
    public void An_item_without_an_id_gets_one_and_keeps_it()
    {
        // Three items but two ids, so "white" gets a generated one, which must survive being
        // written and read again.
        var flags = Read("""{ "data": ["red", "blue", "white"], "uniqueIds": ["a", "b"] }""");

        var again = Read(JsonSerializer.Serialize(flags, ContentJson.Options));

        Assert.Equal(flags.SelectableData, again.SelectableData);
        Assert.Equal(("blue", "white"), (again["b"], again.SelectableData[2].Text));
        Assert.Throws<ArgumentException>(() => Read("""{ "data": ["red", "blue"], "uniqueIds": ["a", "a"] }"""));
    }

    [Fact]
    public void An_automatic_link_asks_the_container_only_once()
    {
        var link = new AutoConfigDataLink<string> { UniqueId = "a" };
        var flags = Read("""{ "data": ["red"], "uniqueIds": ["a"] }""");
        ContainerHolder.Container = new Container().RegisterInstance<ScriptableConfig<string>>(flags);
        Assert.Equal("red", link.DataType);

        // The new container is empty, so "red" can only come from what the link remembered.
        ContainerHolder.Container = new Container();
        Assert.Equal("red", link.DataType);
    }

    static Flags Read(string text) => JsonSerializer.Deserialize<Flags>(text, ContentJson.Options)!;

    sealed class Flags : ScriptableConfig<string>;
}
