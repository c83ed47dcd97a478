/*
 * Checks loading content by path and fetching files by address against a temporary folder on disk.
 * The constructor starts an App with that folder as its content and writes small JSON records into
 * it, which the tests then reach through Resources or WebRequest. Background work is brought to
 * its end by stepping the app or running posted work before a result is read. Errors that loading
 * logs are collected in _Log.
 */
using System.Net;
using System.Net.Sockets;
using Vantor.Animation;
using Vantor.Web;
using WebRequest = Vantor.Web.WebRequest;

namespace Vantor.Tests.Content;

public sealed class ResourceTests : IDisposable
{
    readonly StrictLog _Log = new();
    readonly DataFolder _Folder = DataFolder.Temporary();
    readonly App _App;

    public ResourceTests()
    {
        _App = new App(new AppOptions { Content = new ContentFiles(_Folder.Path) });
        // "BuoysOld" starts with the same letters as "Buoys", so listing "Buoys" must compare
        // whole folder names. "b" is written before "a" so that the expected order cannot come
        // from the order of writing.
        foreach (string path in (string[])["Buoys/b", "Buoys/a", "BuoysOld/c"])
            SafeFile.WriteText($"{_Folder.Path}/{path}.json", """{ "kind": "TestBuoy" }""");
        SafeFile.WriteText($"{_Folder.Path}/broken.json", """{ "kind": "TestBuoy", "size": 1 }""");
    }

    public void Dispose()
    {
        // The app closes while its content folder still exists, and the log closes last so that it
        // is still there while the others shut down.
        _App.Dispose();
        _Folder.Dispose();
        _Log.Dispose();
    }

    [Fact]
    public void Records_are_shared_and_listed_by_path()
    {
        // Once loaded as Buoy in the background and once as DataAsset directly: both must give one
        // object, so sharing goes by path and not by the type asked for.
        var loading = Resources.LoadInBackground<Buoy>("Buoys/a");
        _App.Step();
        Assert.Same(loading.Result, Resources.Load<DataAsset>("Buoys/a"));
        Assert.Equal(["a", "b"], Resources.LoadAll<Buoy>("Buoys").Select(buoy => buoy.AssetName));
    }

    [Fact]
    public void Only_what_exists_and_is_broken_is_an_error()
    {
        Assert.Null(Resources.Load<Buoy>("missing"));
        // The path exists, but only as a record. Asked for as a template it counts as missing:
        // null and no logged error.
        Assert.Null(Resources.Load<Template>("Buoys/a"));
        Assert.Empty(_Log.Errors);
        Assert.Null(Resources.Load<Buoy>("broken"));
        Assert.StartsWith("content/broken.json: line 1, size", Assert.Single(_Log.Errors));
        Assert.Equal(_Log.Errors[0], Assert.ThrowsAny<PlainException>(() => Resources.Require<Buoy>("broken")).Message);
    }

    [Fact]
    public void A_template_loaded_by_its_component_gives_an_original_that_can_be_instantiated()
    {
        var original = Resources.Load<Animator>("Tests/Flag")!;
        Assert.False(original.IsRunning);
        Assert.True(original.Instantiate().IsRunning);
    }

    [Theory]
    [InlineData("Buoys/a.json", 200)]
    [InlineData("missing.json", 404)]
    public void A_file_address_returns_a_status(string file, int status)
    {
        var request = WebRequest.Get(new Uri($"{_Folder.Path}/{file}").AbsoluteUri);
        while (!request.IsDone)
            _App.Workers.RunPosted();
        var answer = request.Result;
        Assert.Equal((WebOutcome.Responded, status, status == 200), (answer.Outcome, answer.Status, answer.IsSuccess));
    }

    [Fact]
    public void A_response_that_came_during_a_long_frame_counts_although_the_time_limit_is_over()
    {
        var request = WebRequest.Get(new Uri($"{_Folder.Path}/Buoys/a.json").AbsoluteUri, TimeSpan.FromSeconds(1));
        // The wait runs no posted work, so the response has arrived but is not yet handled when
        // the clock jumps 5 s, past the limit of 1 s.
        Assert.True(SpinWait.SpinUntil(() => request.HasResponse, TimeSpan.FromSeconds(30)));
        _App.Clock.Advance(5);
        _App.Clock.RunTimers();
        Assert.Equal(WebOutcome.Responded, request.Result.Outcome);
    }

    [Fact]
    public void A_response_that_does_not_end_is_cancelled()
    {
        string path = $"{_Folder.Path}/endless";
        // SetLength makes a file of 100 MiB without writing its bytes. The request must give up on
        // it and hand out an empty body, not a partial one.
        using (var file = File.Create(path))
            file.SetLength(100 << 20);
        var request = WebRequest.Get(new Uri(path).AbsoluteUri);
        while (!request.IsDone)
            _App.Workers.RunPosted();
        Assert.Equal((WebOutcome.Unreachable, 0), (request.Result.Outcome, request.Result.Body.Length));
    }

    [Fact]
    public void A_silent_server_runs_into_the_limit()
    {
        // Port 0 lets the system pick a free port. The listener accepts nothing, so a client can
        // connect but gets no answer.
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var request = WebRequest.Get($"http://{server.LocalEndpoint}/", TimeSpan.FromSeconds(2));
        _App.RunFor(2.1);
        Assert.Equal(WebOutcome.TimedOut, request.Result.Outcome);
    }

    [Template("Tests/Flag")]
    static SceneObject Flag() => new SceneObject("flag").Add<Animator>().Object;

    [ContentKind("TestBuoy")]
    public sealed class Buoy : DataAsset;
}
