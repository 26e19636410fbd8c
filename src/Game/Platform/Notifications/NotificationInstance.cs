namespace Talvik.Notifications;

/// <param name="Id">A fixed id, for notifications that are cancelled by id. Without one, an id is assigned.</param>
/// <param name="DelayInSeconds">From now until it is shown.</param>
public record struct NotificationInstance(NotificationId? Id, string Title, string Text, int DelayInSeconds);

public enum NotificationId
{
    DebugNewDailyReward = 0,
    DebugMaxEnergy = 1,
    DailyChallenge = 2,
}
