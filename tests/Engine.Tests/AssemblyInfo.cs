// One phone a process: the tests run in turn.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
