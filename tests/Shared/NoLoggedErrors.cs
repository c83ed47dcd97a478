using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using Xunit.v3;

[assembly: NoLoggedErrors]
[assembly: AssemblyFixture(typeof(NoLoggedErrorsAttribute.Latecomers))]

namespace Vantor.Tests;

/// <summary>
/// Fails every test that lets an error reach the log. A test that expects errors collects them with a <see cref="StrictLog"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Assembly)]
sealed class NoLoggedErrorsAttribute : BeforeAfterTestAttribute
{
    static readonly ConcurrentDictionary<string, string> _FirstErrorOfTest = new();

    public override void After(MethodInfo methodUnderTest, IXunitTest test)
    {
        if (_FirstErrorOfTest.TryRemove(test.UniqueID, out string? error))
            Assert.Fail($"An error was logged: {error}");
    }

    [ModuleInitializer]
    internal static void Listen() => Log.Written += entry =>
    {
        if (entry.Level == LogLevel.Error && TestContext.Current.Test is { } test)
            _FirstErrorOfTest.TryAdd(test.UniqueID, $"{entry}\nin {test.TestDisplayName}");
    };

    /// <summary>Fails the whole run for errors that were logged after their test had passed, while its class was disposed.</summary>
    public sealed class Latecomers : IDisposable
    {
        public void Dispose() => Assert.Equal("", string.Join('\n', _FirstErrorOfTest.Values));
    }
}
