export { ErrorBoundary, RootLayout as default } from '@/core/RootLayout';
