// The fields of the form for a post, and how they are turned into what the server takes.

import type { Attached } from '@/core/formFiles';
import { clockMinutes, formatKathmanduDateKey, type Moment, readInstant, wallClock } from '@/core/schoolTime';
import type { NewsFeedPost } from '../posts';

export type Picture = Attached & {
  uri: string;
  /** The name under which the file service has stored it. */
  name: string;
  title: string;
};
export type Option = { id: string; text: string; isCorrect: boolean };

export type PostForm = {
  title: string;
  content: string;
  /** The chosen day of publication. Without one, it is the day on which the person began to write. */
  scheduleDate?: string;
  scheduleTime?: Moment;
  category: string;
  priority: string;
  isVisible: boolean;
  images: Picture[];
  links: string[];
  questionText: string;
  /** The server takes this text but never sends it back. If nothing is typed here during an edit, the server keeps the old text. */
  questionContent?: string;
  questionImages: Picture[];
  options: Option[];
  solution: string;
};

const OPTIONS: Option[] = ['1', '2'].map((id) => ({ id, text: '', isCorrect: false }));

export const BLANK: PostForm = {
  title: '',
  content: '',
  category: '',
  priority: 'medium',
  isVisible: true,
  images: [],
  links: [],
  questionText: '',
  questionContent: '',
  questionImages: [],
  options: OPTIONS,
  solution: '',
};

export function formOf(post: NewsFeedPost): PostForm {
  const question = post.question?.[0];
  const options = (question?.options ?? []).map(({ optionId, optionText, isCorrect }) => ({
    id: optionId ?? '',
    text: optionText ?? '',
    isCorrect: !!isCorrect,
  }));
  return {
    title: post.newsTitle ?? '',
    content: post.newsContent ?? '',
    scheduleDate: readInstant(post.scheduleDate)?.toISOString(),
    scheduleTime: post.scheduleTime || undefined,
    category: post.newsFeedCategoryId ?? '',
    priority: post.priority || BLANK.priority,
    isVisible: post.isVisible ?? true,
    images: (post.imageFiles ?? []).map(({ file, imageUrl }) => ({ uri: file ?? '', name: imageUrl ?? '', title: '' })),
    links: post.linkUrls ?? [],
    questionText: question?.questionText ?? '',
    questionImages: (question?.questionImage ?? []).map(({ file, imageUrl, altText }, at) => ({
      uri: file ?? '',
      name: imageUrl ?? '',
      title: altText ?? `question-${at}`,
    })),
    options: [...options, ...OPTIONS.slice(options.length)],
    solution: question?.questionSolution ?? '',
  };
}

/** The day and the time (in Nepal) at which a post is published, for the buttons that change them. */
export const dayOf = ({ scheduleDate }: PostForm, opened: Date) => formatKathmanduDateKey(scheduleDate ?? opened);
export function clockOf({ scheduleTime = '' }: Pick<PostForm, 'scheduleTime'>, opened: Date) {
  const minutes = clockMinutes(String(scheduleTime));
  const clock = minutes === undefined ? wallClock(readInstant(scheduleTime) ?? opened) : new Date(minutes * 60_000);
  return clock.toISOString().slice(11, 16);
}

/** The message to the server. `post` is the one that is being edited. */
export const postInput = (form: PostForm, category: string, opened: Date, post?: NewsFeedPost) => ({
  newsFeedId: post?.newsFeedId ?? '',
  categoryId: category,
  category,
  title: form.title,
  content: form.content,
  date: post ? post.newsDate : formatKathmanduDateKey(opened),
  scheduleDate: form.scheduleDate ?? opened.toISOString(),
  scheduleTime: form.scheduleTime ?? wallClock(opened).toISOString().slice(11, 19),
  priority: form.priority,
  isVisible: form.isVisible,
  imageUrls: form.images.map(({ name }) => name),
  links: form.links,
  questionText: form.questionText,
  questionContent: form.questionContent,
  questionImages: form.questionImages.map(({ name, title }) => ({ url: name, title })),
  options: form.options,
  solution: form.solution,
});

/** The message about what is missing in a question. */
export function missing({ questionText, options, solution }: PostForm) {
  if (!questionText) return 'Question title is required';
  if (options.length < 2) return 'At least two options are required';
  if (!options.some(({ isCorrect }) => isCorrect)) return 'At least one option must be correct';
  return solution.trim() ? undefined : 'Solution is required';
}
