// One phone a process: its clock, its folders and its tree are static.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
