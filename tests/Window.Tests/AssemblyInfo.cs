// All tests share one window.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
