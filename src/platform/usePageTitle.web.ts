import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { announce } from './announce';

const app = document.title;

/**
 * Names the page in the browser's tab, and to screen readers in its language, for as long as the screen is in front. The browser's
 * history keeps what the tab says, so that is another word where the title is a name.
 */
export const usePageTitle = (title: string, language = 'en', tab = title) =>
  useFocusEffect(
    useCallback(() => {
      document.title = [tab, app].filter(Boolean).join(' · ');
      document.documentElement.lang = language;
      announce(title);
    }, [title, language, tab]),
  );
