using Xunit.Sdk;
using Xunit.v3;

// The engine has one main thread and static state: tests run one after the other.
[assembly: Parallelization(Mode = ParallelMode.None)]
