using Engine.Diagnostics;

namespace Engine.Loop;

public static class DetachedTask
{
    /// <summary>
    /// Lets the task run without anybody waiting for it: a failure is written to the log and ends that task only, being cancelled is no
    /// failure.
    /// </summary>
    public static void Detach(this Task task)
    {
        // No "async void": whoever runs tests counts those, and would wait for one that goes on in the next frame, which never comes.
        if (task.IsCompleted) Report(task);
        else task.ContinueWith(Report, CancellationToken.None, TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
    }

    private static void Report(Task task)
    {
        if (task.Exception is { } failure) Log.Exception(failure.InnerException!);
    }
}
