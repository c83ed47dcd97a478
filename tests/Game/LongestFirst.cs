using Xunit.Sdk;
using Xunit.v3;
using Zeph.Tests.Air;
using Zeph.Tests.Lessons;
using Zeph.Tests.Online;
using Zeph.Tests.Port;

[assembly: TestCollectionOrderer(typeof(Zeph.Tests.LongestFirst))]

namespace Zeph.Tests;

/// <summary>
/// Begins with the classes that take minutes. Started late, one of them would run on alone when all others are done. The rest follows in
/// an order that changes with every run.
/// </summary>
sealed class LongestFirst : ITestCollectionOrderer
{
    static readonly Type[] _Longest =
        [typeof(ReturnTests), typeof(SeaLessonTests), typeof(OnlineBattleTests), typeof(RichMonkeyTests), typeof(EveryUnitTests)];

    public IReadOnlyCollection<TTestCollection> OrderTestCollections<TTestCollection>(IReadOnlyCollection<TTestCollection> testCollections)
        where TTestCollection : ITestCollection =>
        [.. DefaultTestCollectionOrderer.Instance.OrderTestCollections(testCollections).OrderByDescending(IsLong)];

    static bool IsLong<TTestCollection>(TTestCollection collection) where TTestCollection : ITestCollection =>
        Array.Exists(_Longest, type => collection.TestCollectionDisplayName.Contains($" {type.FullName} "));
}
