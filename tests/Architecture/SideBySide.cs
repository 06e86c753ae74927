using Xunit.Sdk;
using Xunit.v3;

// Tests share no state, so even the cases of one theory run in parallel. The few that depend on real time use DisableParallelization.
[assembly: Parallelization(Mode = ParallelMode.All)]
