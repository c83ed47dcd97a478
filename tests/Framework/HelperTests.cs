/*
 * Tests independent helpers for numbers, text, colours, languages, collections, random draws and
 * cached reflection. Most of the cases are edge cases, such as null input, ties, wrapping integers
 * and full buffers, and the expected values spell out the rule that callers rely on. The tests
 * share no state. The nested classes supply a random source with a fixed result and a class and a
 * structure with the same members for the reflection providers.
 */
using Quill.Caching;
using Quill.Extensions;
using Quill.Formatting;
using Quill.Settings;
using TamberLib.Collections;
using TamberLib.Formatting;
using Zeph.Collections;

namespace Quill;

public class HelperTests
{
    [Theory]
    [InlineData(int.MaxValue, int.MinValue, 0, 0)]
    [InlineData(int.MaxValue - 10, int.MinValue + 5, 15, 15)]
    [InlineData(5, -3, -9, -9)]
    [InlineData(-3, 5, 8, 8)]
    [InlineData(250, 100, -150, 150)]
    [InlineData(int.MinValue + 5, int.MaxValue - 10, -16, 16)]
    [InlineData(0, int.MinValue, int.MinValue, int.MinValue)]
    public void Timestamps_wrap_as_peers_expect(int last, int next, int delta, int increment) =>
        Assert.Equal((delta, increment), (last.TimeStampsDelta(next), last.TimeStampsAbsIncrement(next)));

    [Fact]
    public void Short_guids_go_there_and_back()
    {
        // Sixteen bytes in Base64 without the two padding signs make 22 characters. Case is not
        // kept: capitals go in and small letters come back.
        Assert.Equal("3cy7qv/usaDC0+T1prfI2Q", "AABBCCDD-EEFF-A0B1-C2D3-E4F5A6B7C8D9".ToShortGuid());
        Assert.Equal("aabbccdd-eeff-a0b1-c2d3-e4f5a6b7c8d9", "3cy7qv/usaDC0+T1prfI2Q".FromShortGuidToString());
    }

    [Fact]
    public void A_reactive_property_notifies_on_change_and_once_when_forced()
    {
        List<int> seen = [];
        // Neither the starting value nor setting an equal one notifies.
        var property = new ReactiveProperty<int>(1, seen.Add) { Value = 1 };
        property.Value = 2;
        // Force lets one equal value through and is then used up, so the second of the two
        // assignments below stays silent.
        property.Force = true;
        property.Value = 2;
        property.Value = 2;

        Assert.Equal([2, 2], seen);
    }

    [Fact]
    public void A_ring_buffer_drops_the_oldest_on_adding_and_the_newest_on_inserting()
    {
        var ring = new RingBuffer<int>(3) { 1, 2, 3, 4 };
        Assert.Equal([2, 3, 4], ring);
        // The buffer is full, so inserting at the front pushes out the 4 at the end.
        ring.Insert(0, 9);
        Assert.Equal([9, 2, 3], ring);
        ring.Remove(2);
        // Setting index 1 after the removal leaves the 3 in place behind the 7.
        ring[1] = 7;
        Assert.Equal([9, 7, 3], ring);
        // Adding while the buffer is being enumerated must fail instead of going on over changed
        // contents.
        Assert.Throws<InvalidOperationException>(() => ring.ForEach(ring.Add));
    }

    [Theory]
    [InlineData(3, "b,a,c,b")]
    [InlineData(20, "b,a,,")]
    public void History_goes_round_only_when_full(int capacity, string steps)
    {
        var history = new History<string>(capacity);
        "a,b,c".Split(',').ForEach(history.Add);

        // The position starts at the newest, "c". With room for three, the history is full and
        // goes from "a" back round to "c"; with room for twenty it yields null after "a", which
        // Join writes as nothing.
        Assert.Equal(steps, string.Join(',', Enumerable.Range(0, 4).Select(_ => history.GetPreviousElement())));
    }

    [Fact]
    public void The_earliest_of_equals_wins_a_search()
    {
        float[] values = [float.NaN, 7, 7, 2, 2];
        string[] words = ["bb", "c", "aa", "d"];

        // NaN stands first but must not win, although comparisons with it are false and a search
        // that starts from the first value would get stuck on it.
        Assert.Equal((1, 3), (values.FindMaxIndex(value => value), values.FindMinIndex(value => value)));
        Assert.Equal(("bb", "c"), (words.AsEnumerable().FindMax(word => word.Length), words.AsEnumerable().FindMin(word => word.Length)));
    }

    [Theory]
    [InlineData("$ 12,50 ", "12,50")]
    [InlineData("1 299,00 kr", "1 299,00")]
    [InlineData("$5", "$5")]
    [InlineData(null, "")]
    public void Prices_lose_their_signs(string? price, string amount) => Assert.Equal(amount, price.TrimNotNumericSymbols());

    [Theory]
    [InlineData("#FF8000", "FF8000", 1)]
    [InlineData("[00FF0000]", "00FF00", 0)]
    [InlineData("F", "F00000", 1)]
    [InlineData(null, "000000", 1)]
    [InlineData("navy", null, 1)]
    public void Table_colours_are_read_leniently(string? text, string? hex, float alpha)
    {
        Assert.Equal(hex is not null, ColorUnitls.HexToColor(text, out var color));
        Assert.Equal((hex ?? "FFFFFF", alpha), (ColorUnitls.ColorToHex(color), color.A));
    }

    [Theory]
    [InlineData("pt_BR", SystemLanguage.Portuguese)]
    [InlineData("de_DE.UTF-8", SystemLanguage.German)]
    [InlineData("kk_KZ", SystemLanguage.Unknown)]
    [InlineData("sr", SystemLanguage.Unknown)]
    [InlineData("xx_FR", SystemLanguage.Unknown)]
    [InlineData("", SystemLanguage.Unknown)]
    public void Locales_outside_the_table_give_the_fallback(string locale, SystemLanguage expected) =>
        Assert.Equal(expected, CultureInfoHelper.LocaleToSystemLanguage(locale, SystemLanguage.Unknown));

    [Theory]
    [InlineData("German", "März")]
    [InlineData("fr", "mars")]
    [InlineData("Pirate", null)]
    public void Months_are_named_by_language(string language, string? name) =>
        Assert.Equal(name, CultureInfoHelper.GetMonthName(3, language));

    [Fact]
    public void Plurals_follow_the_slavic_rule() =>
        Assert.Equal("12331233", string.Concat(new[] { 1, 2, 5, 11, 21, 22, 111, -1 }
            .Select(n => Declension.GetDeclension(n, "1", "2", "3"))));

    [Theory]
    [InlineData(0, "none")]
    [InlineData(0.01, "first")]
    [InlineData(0.25, "first")]
    [InlineData(0.26, "second")]
    public void A_draw_follows_the_weights(double drawn, string expected) => Assert.Equal(expected,
        new Loaded(drawn).RandomElementByWeight(["none", "first", "second"], name => name.Length switch { 4 => 0, 5 => 1, _ => 3 }));

    [Fact]
    public void Rounding_leaves_no_draw_without_an_element() =>
        Assert.Equal(999, new Loaded(double.BitDecrement(1)).RandomElementByWeight(new List<int>().Fill(1000, i => i), _ => 0.1f));

    [Theory]
    [InlineData(true, "1, , 3")]
    [InlineData(false, "1\n\n3\n")]
    public void A_listing_keeps_the_places_of_missing_elements(bool oneLine, string expected) =>
        Assert.Equal(expected, new object?[] { 1, null, 3 }.ToStringInternal(oneLine));

    [Fact]
    public void A_cache_keeps_even_nothing_and_asks_again_only_after_a_failure()
    {
        List<string> asked = [];
        var cache = new FuncCacheProvider<string, string?>(key =>
        {
            asked.Add(key);
            // The key is noted before the throw, so the failed request counts too. Null is a valid
            // result and is kept: the second read of "a" below asks nobody.
            return asked.Count == 1 ? throw new IOException() : null;
        });

        Assert.Throws<IOException>(() => cache["a"]);
        Assert.Equal((null, null, null), (cache["a"], cache["a"], cache["b"]));
        Assert.Equal(["a", "a", "b"], asked);
    }

    [Theory]
    [InlineData(typeof(Buoy))]
    [InlineData(typeof(Mark))]
    public void Members_of_classes_and_structures_are_written_in_place_and_refuse_what_does_not_fit(Type type)
    {
        var (depth, name) = (type.GetField("Depth")!, type.GetProperty("Name")!);
        // For the structure this is a boxed copy. The setters must write into that box, or the
        // values read back below would still be the defaults.
        var thing = new ConstructorCacheProvider()[type]();
        var setDepth = new FieldSetterCacheProvider()[depth];
        var setName = new PropertySetterCacheProvider()[name];
        setDepth(thing, 7);
        setName(thing, "bell");

        Assert.Equal((7, "bell"), (new FieldGetterCacheProvider()[depth](thing), new PropertyGetterCacheProvider()[name](thing)));
        Assert.Throws<InvalidCastException>(() => setDepth(thing, "deep"));
        // The field is an int, and null cannot be unboxed into one.
        Assert.Throws<NullReferenceException>(() => setDepth(thing, null));
    }

    [Fact]
    public void An_equality_alone_is_enough_for_a_set() =>
        Assert.Equal(["ab", "c"], new HashSet<string>(["ab", "c", "de"], new FuncEqualityComparer<string>((a, b) => a.Length == b.Length)));

    sealed class Loaded(double drawn) : Random
    {
        /// <summary>
        /// Fixes the draw, which works as long as the weighted choice takes its number from
        /// NextDouble.
        /// </summary>
        public override double NextDouble() => drawn;
    }

    public sealed class Buoy
    {
        public int Depth;

        public string Name { get; private set; } = "";
    }

    public struct Mark
    {
        public int Depth;

        public string Name { get; private set; }
    }
}
