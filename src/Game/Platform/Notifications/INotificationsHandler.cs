namespace Talvik.Notifications;

/// <summary>The way to the system's own notifications, which are seen while the game is not.</summary>
public interface INotificationsHandler
{
    /// <summary>The one that opened the game, if any did.</summary>
    int? GetTappedNotification();

    /// <summary>Takes the place of an earlier one with the same id.</summary>
    void SendNotification(int notificationId, string title, string text, int delayInSeconds, string intent);
    void CancelAllNotifications();
    void CancelDisplayedNotifications();
    void CancelScheduledNotifications();
    void CancelScheduledNotification(int notificationId);
    void UpdatePermissions();
    Task AskForPermissions();
}
