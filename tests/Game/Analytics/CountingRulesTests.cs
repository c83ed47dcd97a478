/*
 * Checks single counting rules without booting a game: the bounded analytics file, price text, the
 * sample of devices, the figures of a performance window, test groups and the graphics level for a
 * renderer's name. Each test hands plain inputs to one piece of code and compares what comes out.
 * Only the two file tests touch the disk, in a temporary folder.
 */
using System.Text.Json;
using Quill.Analytics;
using TamberLib.Progress.Players;
using Vantor.Drawing;
using Zeph.Analytics;
using Zeph.Analytics.Sinks;
using Zeph.Presentation;

namespace Zeph.Tests.Analytics;

public sealed class CountingRulesTests
{
    [Fact]
    public void The_file_keeps_the_newest_whole_lines_within_its_bound()
    {
        // Ten runs of 25 records number them 0 to 249, more than 4096 bytes can hold, so old lines
        // have to go.
        const int MaxBytes = 4096, Runs = 10, RecordsARun = 25;
        using var folder = DataFolder.Temporary();
        string path = folder.PathOf("counts");
        for (int run = 0; run < Runs; run++)
        {
            using (var file = new AnalyticsFile(path, MaxBytes))
            {
                file.Open();
                // The line break in the name and the NaN are there on purpose: neither may split a
                // record over two lines or make it unreadable as JSON.
                foreach (int number in Enumerable.Range(run * RecordsARun, RecordsARun))
                    file.Add(new AnalyticsRecord(default, "test", AnalyticsRecordKind.Event, "a\nb", [("n", number), ("x", float.NaN)]));
            }

            // The length is measured after each run is closed. The lower bound of 1024 bytes keeps
            // trimming from throwing nearly everything away.
            Assert.InRange(new FileInfo(path).Length, MaxBytes / 4, MaxBytes);
        }

        int[] kept = [.. File.ReadLines(path).Select(line => JsonElement.Parse(line).GetProperty("values").GetProperty("n").GetInt32())];
        // What is left must be an unbroken tail: if 40 lines are kept, they are numbers 210 to 249
        // in order.
        Assert.Equal(Enumerable.Range(Runs * RecordsARun - kept.Length, kept.Length), kept);
    }

    [Fact]
    public void A_file_that_cannot_be_written_troubles_nobody()
    {
        using var folder = DataFolder.Temporary();
        // The path is that of the folder itself, which cannot be opened as a file. Neither Open,
        // Add nor Dispose may throw, and the using disposes the file a second time.
        using var file = new AnalyticsFile(folder.Path, maxBytes: 1024);
        file.Open();
        file.Add(new AnalyticsRecord(default, "test", AnalyticsRecordKind.Event, "lost", []));

        Assert.Null(Record.Exception(file.Dispose));
    }

    /// <summary>
    /// A separator can be decimal or for thousands: in "1.234,5" the comma is decimal, in "¥1,200"
    /// it groups digits. The dot after "руб" is dropped, and text without digits only loses its
    /// space.
    /// </summary>
    [Theory]
    [InlineData("1\u00A0234,56 €", "EUR", "1234.56")]
    [InlineData("1,234.50", "USD", "1234.50")]
    [InlineData("1.234,5", "EUR", "1234.5")]
    [InlineData("¥1,200", "JPY", "1200")]
    [InlineData("99 руб.", "RUB", "99")]
    [InlineData("no price", "USD", "noprice")]
    public void A_price_becomes_plain_decimal_text(string price, string currency, string expected) =>
        Assert.Equal(expected, AnalyticsExtensions.FormatRevenueString(price, currency));

    [Fact]
    public void The_sample_takes_its_share_of_the_devices()
    {
        // The fixed seed gives the same ids in each run. A share of 0.15 of 4000 is 600, and the
        // range allows 80 either way.
        var dice = new Random(1);
        var ids = Enumerable.Range(0, 4000).Select(_ => dice.GetHexString(32, lowercase: true));

        Assert.InRange(ids.Count(id => AmplitudeIntegrationService.IsInSample(id, 0.15f)), 520, 680);
    }

    [Fact]
    public void A_slow_beginning_does_not_hold_the_mean_frame_rate_down()
    {
        var window = new ScenePerformanceData();
        foreach (int fps in Enumerable.Repeat(30, 15).Concat(Enumerable.Repeat(60, 270)))
            window.Sample(fps, ping: 40);

        // The mean is (15 × 30 + 270 × 60) / 285 = 58.4, given as 58, while the lowest rate stays
        // at 30.
        Assert.Equal((30, 58, 40), (window.MinFps, window.AvgFps, window.AvgPing));
    }

    [Fact]
    public void Lags_and_spikes_count_when_they_begin()
    {
        var window = new ScenePerformanceData();
        foreach (var (fps, ping) in ((int, int)[])[(0, 600), (60, 700), (20, 500), (20, 501), (9, 501)])
            window.Sample(fps, ping);

        // Bad samples in a row count once, where they begin, so five samples give two lags and one
        // spike. The lowest rate is 9, so the sample of 0 is left out of it.
        Assert.Equal((2, 1, 700, 9), (window.Lags, window.Spikes, window.MaxPing, window.MinFps));
    }

    /// <summary>
    /// One match is enough, in either the group or the extended group. None matches nobody and All
    /// matches everybody, so A with D is false for this player but All with D is true.
    /// </summary>
    [Theory]
    [InlineData(TestGroup.None, ExtendedTestGroup.None, false)]
    [InlineData(TestGroup.A, ExtendedTestGroup.D, false)]
    [InlineData(TestGroup.B, ExtendedTestGroup.None, true)]
    [InlineData(TestGroup.None, ExtendedTestGroup.C, true)]
    [InlineData(TestGroup.All, ExtendedTestGroup.D, true)]
    [InlineData(TestGroup.A, ExtendedTestGroup.All, true)]
    public void A_player_of_groups_B_and_C_has_a_feature_that_is_for_either(TestGroup group, ExtendedTestGroup extended, bool expected)
    {
        var feature = new TestedFeatureContainer { ActiveTestGroup = group, ExtendedTestGroup = extended };

        Assert.Equal(expected, feature.IsFor(TestGroup.B, ExtendedTestGroup.C));
    }

    /// <summary>
    /// Single words in a name do not settle the level. "LLVM" stands in hardware names as well as
    /// in the software renderer's, an M ending gives 2 for the GTX 965M but 3 for the 970M, and "RX
    /// Vega 11" is 2 where "RX Vega" is 3.
    /// </summary>
    [Theory]
    [InlineData("llvmpipe (LLVM 17.0.6, 256 bits)", 0)]
    [InlineData("Mesa Intel(R) UHD Graphics 620 (KBL GT2)", 2)]
    [InlineData("AMD Radeon(TM) Graphics", 2)]
    [InlineData("AMD Radeon(TM) Vega 8 Graphics", 2)]
    [InlineData("AMD Radeon 780M (radeonsi, phoenix, LLVM 17.0.6)", 2)]
    [InlineData("AMD Radeon RX Vega 11 Graphics (raven, LLVM 17.0.6)", 2)]
    [InlineData("Radeon HD 8400 / R3 Series", 2)]
    [InlineData("Radeon RX 550 Series", 2)]
    [InlineData("Radeon RX 550X", 2)]
    [InlineData("AMD Custom GPU 0405 (radeonsi, vangogh, LLVM 17.0.6)", 2)]
    [InlineData("Mesa DRI Intel(R) Haswell Mobile", 2)]
    [InlineData("Intel(R) Arc(TM) Graphics", 2)]
    [InlineData("GeForce GT 710/PCIe/SSE2", 2)]
    [InlineData("AMD Radeon (TM) Pro WX 3200 Series", 2)]
    [InlineData("Radeon(TM) Pro WX 2100", 2)]
    [InlineData("NVIDIA GeForce GTX 660M/PCIe/SSE2", 2)]
    [InlineData("GeForce GTX 965M/PCIe/SSE2", 2)]
    [InlineData("Quadro M1000M/PCIe/SSE2", 2)]
    [InlineData("GeForce GTX 970M/PCIe/SSE2", 3)]
    [InlineData("GeForce GTX 660 Ti/PCIe/SSE2", 3)]
    [InlineData("NVIDIA GeForce GTX 1050 Ti/PCIe/SSE2", 3)]
    [InlineData("Quadro M4000/PCIe/SSE2", 3)]
    [InlineData("AMD Radeon PRO W6800", 3)]
    [InlineData("Radeon Pro Vega 56", 3)]
    [InlineData("AMD Radeon RX 6600M", 3)]
    [InlineData("Radeon RX 480 Graphics", 3)]
    [InlineData("AMD Radeon (TM) Pro WX 5100 Graphics", 3)]
    [InlineData("AMD Radeon RX 6600 (radeonsi, navi23, LLVM 17.0.6)", 3)]
    [InlineData("Radeon RX Vega", 3)]
    [InlineData("AMD Radeon(TM) RX 5500 XT", 3)]
    [InlineData("AMD Radeon Pro 5500M OpenGL Engine", 3)]
    [InlineData("NVIDIA GeForce GTX 1660/PCIe/SSE2", 3)]
    [InlineData("NVIDIA GeForce RTX 4060 Laptop GPU/PCIe/SSE2", 3)]
    [InlineData("Quadro P2000/PCIe/SSE2", 3)]
    [InlineData("Mesa Intel(R) Arc(tm) A770 Graphics (DG2)", 3)]
    public void The_first_graphics_level_follows_what_draws(string renderer, int level) =>
        Assert.Equal(level, GpuKinds.FittingLevel(GpuKinds.Of(renderer)));
}
