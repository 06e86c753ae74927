using Xunit.Sdk;
using Xunit.v3;

// No test shares anything with another, so even the rows of one theory run side by side.
[assembly: Parallelization(Mode = ParallelMode.All)]
