namespace Vantor.Tests;

/// <summary>
/// An <see cref="Vantor.App"/> without a window, for any test. The frame logs an exception and goes on, so this fails the test at
/// its end for every logged error that the test has not looked at.
/// </summary>
public sealed class HeadlessApp : IDisposable
{
    public HeadlessApp(AppOptions? options = null) => App = new App(options);

    public StrictLog Log { get; } = new();
    public App App { get; }

    public void Dispose()
    {
        App.Dispose();
        Log.Dispose();
    }
}
