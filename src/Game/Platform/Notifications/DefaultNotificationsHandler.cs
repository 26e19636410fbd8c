/*
 * Answers each request for a notification with a line in the log. Nothing is scheduled or
 * remembered, so a delay is merely printed and a cancellation has nothing to take back. Callers
 * such as NotificationsService can run unchanged against it.
 */
using Engine.Values;
using Talvik.Common.Text;

namespace Talvik.Notifications;

/// <summary>Writes notifications to the log, for systems that show none.</summary>
public sealed class DefaultNotificationsHandler : INotificationsHandler
{
    private readonly Logger _logger = new("Notifications Handler", new Colour(1, 0.9216f, 0.0157f), true);

    /// <summary>
    /// Null tells NotificationsService that no tap opened the game, so its constructor logs none.
    /// </summary>
    public int? GetTappedNotification() => null;

    public void SendNotification(int notificationId, string title, string text, int delayInSeconds, string intent) =>
        _logger.Log($"Sending Notification: {notificationId} {title} {text} {delayInSeconds} {intent}");

    public void CancelAllNotifications() => _logger.Log("Cancelling All Notifications");
    public void CancelDisplayedNotifications() => _logger.Log("Cancelling Displayed Notifications");
    public void CancelScheduledNotifications() => _logger.Log("Cancelling Scheduled Notifications");
    public void CancelScheduledNotification(int notificationId) => _logger.Log($"Cancelling Scheduled Notification: {notificationId}");
    public void UpdatePermissions() => _logger.Log("Updating User Permission");

    public Task AskForPermissions()
    {
        _logger.Log("Asking For Permission");
        // Already completed, so whoever awaits it goes on at once.
        return Task.CompletedTask;
    }
}
