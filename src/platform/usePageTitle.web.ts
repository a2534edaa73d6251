import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { announce } from './announce';

const app = document.title;

/** Names the page in the browser's tab, and to screen readers in its language, for as long as the screen is in front. */
export const usePageTitle = (title: string, language = 'en') =>
  useFocusEffect(
    useCallback(() => {
      document.title = [title, app].filter(Boolean).join(' · ');
      document.documentElement.lang = language;
      announce(title);
    }, [title, language]),
  );
