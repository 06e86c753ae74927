using Xunit.Sdk;
using Xunit.v3;

// No test shares anything with another, so even the rows of one theory run side by side. The few that race a real
// clock say DisableParallelization.
[assembly: Parallelization(Mode = ParallelMode.All)]
