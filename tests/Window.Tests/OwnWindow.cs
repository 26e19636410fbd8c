namespace Window.Tests;

/// <summary>
/// Tests that open a window themselves, of which a process has one at a time, or go by the clock. They come last and run alone;
/// those that start the built game run side by side before.
/// </summary>
[CollectionDefinition(nameof(OwnWindow), DisableParallelization = true)]
public sealed class OwnWindow;
