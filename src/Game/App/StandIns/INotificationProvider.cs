namespace Talvik.Notifications;

// STAND-IN: a feature that has reminders to offer, as the notifications define it
public interface INotificationProvider;
