export { SplashRoute as default } from '@/signin/SplashScreen';
