namespace Talvik.Notifications;

/// <summary>The way to the system's own notifications, which are seen while the game is not.</summary>
public interface INotificationsHandler
{
    /// <summary>The id of the notification that opened the game, if any.</summary>
    int? GetTappedNotification();

    /// <summary>Schedules a notification, replacing one with the same id.</summary>
    void SendNotification(int notificationId, string title, string text, int delayInSeconds, string intent);
    void CancelAllNotifications();
    void CancelDisplayedNotifications();
    void CancelScheduledNotifications();
    void CancelScheduledNotification(int notificationId);
    void UpdatePermissions();
    Task AskForPermissions();
}
