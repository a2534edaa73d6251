export { SplashLayout as default } from '@/signin/SplashScreen';
