/*
 * Schedules reminders when the program loses focus and cancels the scheduled ones when focus
 * returns. FollowFocus drives both: on a loss, ScheduleNotifications asks the providers what would
 * be due, and Send hands each result to the handler under an id. The providers come from
 * Initialise, and until it is called the list is empty.
 */
using Engine.Diagnostics;
using Engine.Loop;
using R3;

namespace Talvik.Notifications;

/// <summary>Reminds players of the game while they do something else, and takes it all back when they return.</summary>
public sealed class NotificationsService : IDisposable
{
    /// <summary>
    /// One above the highest fixed id, here 2 + 1 = 3, so assigned ids never meet fixed ones, even
    /// when the enum grows.
    /// </summary>
    private static readonly int FirstFreeId = Enum.GetValues<NotificationId>().Max(id => (int)id) + 1;

    private readonly INotificationsHandler _notificationsHandler;
    private readonly IDisposable _disposable;
    private List<INotificationProvider> _notificationProviders = [];

    public NotificationsService(INotificationsHandler notificationsHandler, HostProgram program)
    {
        _notificationsHandler = notificationsHandler;
        // Assigned ids are not in the enum, so a tap on such a notification is not logged.
        if (notificationsHandler.GetTappedNotification() is { } tapped && Enum.IsDefined((NotificationId)tapped))
            Log.Info($"Tapped notification {(NotificationId)tapped}");
        // The first value is passed over, so scheduling and cancelling begin with the second.
        _disposable = program.HasFocus.Skip(1).Subscribe(FollowFocus);
    }

    /// <summary>Also schedules two notifications with short delays, for testers.</summary>
    public bool ShowFakeNotifications { get; set; }

    public void Initialise(List<INotificationProvider> notificationProviders) => _notificationProviders = notificationProviders;

    /// <summary>The same notifications get the same ids each time, and so replace the earlier ones.</summary>
    public void ScheduleNotifications()
    {
        if (ShowFakeNotifications)
        {
            Send((int)NotificationId.DebugNewDailyReward, new(null, "Title", "Long Description", 10));
            Send((int)NotificationId.DebugMaxEnergy, new(null, "Energy", "You have gained energy", 20));
        }
        // Advances only for notifications without a fixed id: null, DailyChallenge, null get 3, 2,
        // 4. An assigned id therefore depends on the order of the providers and of their lists.
        int next = FirstFreeId;
        foreach (var notification in _notificationProviders.SelectMany(provider => provider.ScheduleNotifications()))
            Send((int?)notification.Id ?? next++, notification);
    }

    public void CancelNotification(int notificationId) => _notificationsHandler.CancelScheduledNotification(notificationId);

    public Task AskForPermissions() => _notificationsHandler.AskForPermissions();

    public void Dispose() => _disposable.Dispose();

    private void FollowFocus(bool hasFocus)
    {
        if (!hasFocus)
        {
            ScheduleNotifications();
            return;
        }
        _notificationsHandler.CancelScheduledNotifications();
        _notificationsHandler.UpdatePermissions();
    }

    private void Send(int id, NotificationInstance notification) =>
        _notificationsHandler.SendNotification(id, notification.Title, notification.Text, notification.DelayInSeconds, "");
}
