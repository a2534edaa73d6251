export async function syncDailyMorningNotifications() {
  return { scheduledCount: 0 };
}
