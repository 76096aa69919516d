// There is one world per process at a time, so the tests of this project run one after the other.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
