export { LandingScreen as default } from '@/signin/landing/LandingScreen';
