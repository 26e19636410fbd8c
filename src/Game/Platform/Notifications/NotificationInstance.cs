namespace Talvik.Notifications;

/// <param name="Id">For those that their feature takes back or that testers send. Others are numbered.</param>
/// <param name="DelayInSeconds">From now until it is shown.</param>
public record struct NotificationInstance(NotificationId? Id, string Title, string Text, int DelayInSeconds);

public enum NotificationId
{
    DebugNewDailyReward = 0,
    DebugMaxEnergy = 1,
    DailyChallenge = 2,
}
