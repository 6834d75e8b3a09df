using Tests;
using Xunit;
using Xunit.Sdk;
using Xunit.v3;

[assembly: TestCollectionOrderer<OrderByName>]
[assembly: TestMethodOrderer<OrderByName>]
[assembly: TestCaseOrderer<OrderByName>]

namespace Tests;

/// <summary>
/// Left to itself the order of the tests follows from the folder that they were built in. They share the engine's static
/// state, so a failure could show in one checkout and not in the next.
/// </summary>
public sealed class OrderByName : ITestCollectionOrderer, ITestMethodOrderer, ITestCaseOrderer
{
    public IReadOnlyCollection<T> OrderTestCollections<T>(IReadOnlyCollection<T> testCollections) where T : ITestCollection =>
        [.. testCollections.OrderBy(static collection => collection.TestCollectionDisplayName, StringComparer.Ordinal)];

    public IReadOnlyCollection<T?> OrderTestMethods<T>(IReadOnlyCollection<T?> testMethods) where T : notnull, ITestMethod =>
        [.. testMethods.OrderBy(static method => method?.MethodName, StringComparer.Ordinal)];

    public IReadOnlyCollection<T> OrderTestCases<T>(IReadOnlyCollection<T> testCases) where T : notnull, ITestCase =>
        [.. testCases.OrderBy(static test => test.TestCaseDisplayName, StringComparer.Ordinal)];
}
