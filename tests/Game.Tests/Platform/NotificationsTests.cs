/*
 * Checks that reminders are scheduled when the game loses focus and cancelled when it gets it
 * back. The test drives HasFocus by hand, Reminder supplies one notification each, and Phone keeps
 * what is scheduled in memory.
 */
using Engine.Loop;
using Talvik.Notifications;

namespace Game.Tests.Platform;

public class NotificationsTests
{
    [Fact]
    public void Players_are_reminded_while_they_are_away_and_no_longer_when_they_are_back()
    {
        var phone = new Phone();
        var program = new HostProgram();
        using var service = new NotificationsService(phone, program);
        // Leaving before Initialise has to schedule nothing, as no providers are known yet.
        program.HasFocus.Value = false;
        Assert.Empty(phone.Scheduled);

        service.Initialise(
            [new Reminder(null, "potion"), new Reminder(null, "locker"), new Reminder(NotificationId.DailyChallenge, "challenge")]);
        // Focus was already lost before Initialise, so the game has to come back once before it
        // can be left again.
        program.HasFocus.Value = true;
        program.HasFocus.Value = false;
        // Losing focus twice in a row must not schedule anything a second time.
        program.HasFocus.Value = false;
        // The challenge has a fixed ID, 2. The reminders without one receive 3 and 4 in the order
        // of their providers.
        Assert.Equal([(2, "challenge"), (3, "potion"), (4, "locker")], phone.Scheduled.Select(pair => (pair.Key, pair.Value)));

        service.CancelNotification(2);
        // Cancelling one notification leaves the others scheduled.
        Assert.Equal([3, 4], phone.Scheduled.Keys);
        program.HasFocus.Value = true;
        Assert.Empty(phone.Scheduled);
    }

    private sealed class Reminder(NotificationId? id, string title) : INotificationProvider
    {
        public List<NotificationInstance> ScheduleNotifications() => [new(id, title, "", 60)];
    }

    private sealed class Phone : INotificationsHandler
    {
        /// <summary>
        /// Sorted by ID, so the order of the calls does not matter to the comparison. Sending again
        /// under a known ID replaces the title.
        /// </summary>
        public SortedDictionary<int, string> Scheduled { get; } = [];

        public int? GetTappedNotification() => null;
        public void SendNotification(int notificationId, string title, string text, int delayInSeconds, string intent) =>
            Scheduled[notificationId] = title;
        public void CancelAllNotifications() => Scheduled.Clear();
        public void CancelDisplayedNotifications() { }
        public void CancelScheduledNotifications() => Scheduled.Clear();
        public void CancelScheduledNotification(int notificationId) => Scheduled.Remove(notificationId);
        public void UpdatePermissions() { }
        public Task AskForPermissions() => Task.CompletedTask;
    }
}
