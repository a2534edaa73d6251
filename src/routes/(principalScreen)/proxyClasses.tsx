export { ProxyClassesScreen as default } from '@/features/operations/proxy/ProxyClassesScreen';
