// Takes the events that clients report. Testers find them among the received messages as "analytics".
import fs from 'node:fs';

// The numbers of all events, in the order of the client's list.
const names = new URL('../../../Core/Events/VSLAnalyticsNames.h', import.meta.url);
const eventNumbers = [];
for (const entry of fs.readFileSync(names, 'utf8').match(/ENUMERATION\(VSLEventNames,([^)]*)\)/)[1].split(',')) {
  const number = entry.match(/=\s*(\d+)/)?.[1];
  if (entry.trim()) eventNumbers.push(number ? Number(number) : (eventNumbers.at(-1) ?? -1) + 1);
}

export const routes = {
  'GET /events/config/': ({ origin }) => ({
    timeout: 6,
    retries: 3,
    max_batch_size: 10,
    send_poll_time: 5,
    analytics_url: `${origin}/topics/events`,
    analytics_endpoint_data: eventNumbers.map(number => ({ event_type: number, event_endpoint: 0 })),
    trigger_events: [167],
  }),
  'POST /topics/events': request => {
    for (const batch of request.json().records)
      for (const event of batch.value) request.practice.received.push({ event: 'analytics', data: event });
    return { offsets: [] };
  },
};
