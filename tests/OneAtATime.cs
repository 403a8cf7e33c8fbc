// Scenes, clocks, caches and logs are one per process, as in the program itself.
[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]
