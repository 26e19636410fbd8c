using Engine.Diagnostics;

namespace Engine.Loop;

public static class DetachedTask
{
    /// <summary>
    /// Lets the task run without anybody waiting for it: a failure is written to the log and ends that task only, being cancelled is no
    /// failure.
    /// </summary>
    public static async void Detach(this Task task)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }
}
