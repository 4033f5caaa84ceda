/** How long ago an ISO time was, as a short text. */
export function timeAgo(time: string, nowMs = Date.now()): string {
  const seconds = Math.round((nowMs - Date.parse(time)) / 1000);
  if (seconds < 45) return 'just now';
  const minutes = Math.round(seconds / 60);
  if (minutes < 60) return `${minutes} min ago`;
  const hours = Math.round(minutes / 60);
  return hours < 24 ? `${hours} h ago` : new Date(time).toLocaleDateString();
}
