/*
 * Shows one switch that starts from the notifications service's ShowFakeNotifications value and
 * writes each change back to that property.
 */
using Engine.Injection;
using Talvik.Notifications;

namespace Talvik.DebugTools.Pages;

public sealed class DebugNotifications() : DebugPage("Notifications")
{
    [Inject] private NotificationsService _notificationsService = null!;

    protected override void AddRows() => AddToggle("Show Fake Notifications", _notificationsService.ShowFakeNotifications,
        isOn => _notificationsService.ShowFakeNotifications = isOn);
}
