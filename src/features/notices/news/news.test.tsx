/*
 * Follows one long piece of news through opening, a failed request for the day before, and the way
 * back.
 */
import { screen } from '@testing-library/react-native';
import { open, press, setNow } from '@/common/classes/testing';
import { TeacherRecentNews } from './screens';

test('a tap shows the whole text of long news, and after another day has failed they can be opened again', async () => {
  setNow('2025-12-17T06:00:00.000Z');
  // 19 characters ten times make 190, which is over the limit of 120.
  const content = 'Rain until Friday. '.repeat(10);
  const notifiedNews = [{ title: 'Weather', content, sourceUrl: '', updatedAt: '2025-12-17T05:00:00.000Z' }];
  let answer: object = { getNotificationWithStatus: { notifiedNews, sentNews: null, notificationStatus: null } };
  await open(<TeacherRecentNews />, { GetNotificationWithStatus: () => answer });
  await screen.findByText(`${content.slice(0, 120)}...`);
  await press(/^Weather/);
  screen.getByText(content);

  answer = new TypeError('Network request failed');
  await press('Previous day');
  await screen.findByText(/^Error loading news: /);
  expect(screen.queryByText(/^No news/)).toBeNull();
  // Requests still fail here, so "Weather" must come from the earlier answer.
  await press('Next day');
  screen.getByText('Weather');
});
