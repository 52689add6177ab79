import { readServerDate } from '../../core/dates';
import type { PushMessage } from '../../core/server';
import { groupBy } from '../../ui/dates';

/**
 * The messages of one day of the device stand together, where the first of them stood. From then on their times count
 * as the server wrote them, without the zone.
 */
export function prepareMessages(list: readonly PushMessage[]): PushMessage[] {
  return groupBy(list, 'created_at', true)
    .flatMap(({ data }) => data)
    .map((message) => ({ ...message, created_at: message.created_at?.split('+')[0] }));
}

/** A day that the month before lacks rolls over: from 31 March the month reaches back to 3 March. */
export function getLastMonthMessages(list: readonly PushMessage[], now = new Date()): PushMessage[] {
  const monthAgo = new Date(now);
  monthAgo.setMonth(now.getMonth() - 1);
  return list.filter(({ created_at }) => (readServerDate(created_at) ?? monthAgo) > monthAgo);
}

/** "5 марта 2025 г." */
export function formatDateAsWord(date: string): string {
  return (
    readServerDate(date)?.toLocaleDateString('ru', { year: 'numeric', month: 'long', day: 'numeric' }) ?? ''
  );
}

/** The photos come as JSON text; what can't be read is no photo. */
export function readPhotos(images: PushMessage['images']): { src: string; width: number; height: number }[] {
  try {
    const photos = JSON.parse(images ?? '') as { src?: string; width?: number; height?: number }[];
    return photos.flatMap(({ src, width, height }) =>
      src ? { src, width: width ?? 0, height: height ?? 0 } : [],
    );
  } catch {
    return [];
  }
}
