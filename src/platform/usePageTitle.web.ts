import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { announce } from './announce';

const app = document.title;

/**
 * While the screen is in front, its title stands in the browser's tab, and screen readers say it in its language. `tab` is the text for the
 * tab where the title is a person's name, since the browser's history keeps that text.
 */
export const usePageTitle = (title: string, language = 'en', tab = title) =>
  useFocusEffect(
    useCallback(() => {
      document.title = [tab, app].filter(Boolean).join(' · ');
      document.documentElement.lang = language;
      announce(title);
    }, [title, language, tab]),
  );
