using Xunit.Sdk;
using Xunit.v3;
using Zeph.Tests.Air;
using Zeph.Tests.Lessons;
using Zeph.Tests.Online;
using Zeph.Tests.Port;

[assembly: TestCollectionOrderer(typeof(Zeph.Tests.LongestFirst))]

namespace Zeph.Tests;

/// <summary>
/// Begins with the classes that take minutes. If one of them started late, it would run on alone after all the others. The rest follows in
/// an order that changes with every run.
/// </summary>
sealed class LongestFirst : ITestCollectionOrderer
{
    static readonly Type[] _Longest =
    [
        typeof(ReturnTests), typeof(ReturnUnitTests), typeof(SeaLessonTests), typeof(OnlineBattleTests), typeof(RichMonkeyTests),
        typeof(EveryUnitTests),
    ];

    public IReadOnlyCollection<TTestCollection> OrderTestCollections<TTestCollection>(IReadOnlyCollection<TTestCollection> testCollections)
        where TTestCollection : ITestCollection =>
        [.. DefaultTestCollectionOrderer.Instance.OrderTestCollections(testCollections).OrderByDescending(IsLong)];

    static bool IsLong<TTestCollection>(TTestCollection collection) where TTestCollection : ITestCollection =>
        Array.Exists(_Longest, type => collection.TestCollectionDisplayName.Contains($" {type.FullName} "));
}
