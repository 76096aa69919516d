// The serializer's reporter and the engine's world belong to the whole process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
