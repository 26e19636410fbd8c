namespace Talvik.Notifications;

/// <summary>A feature that knows moments of which players like to be reminded.</summary>
public interface INotificationProvider
{
    /// <summary>What would be due if the player left now.</summary>
    List<NotificationInstance> ScheduleNotifications();
}
