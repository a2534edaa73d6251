import { create } from 'zustand';

type PushTokens = { token?: string; fcmToken?: string; setToken: (token: string) => void; setFcmToken: (token: string) => void };

/** The device's push tokens, for as long as the app runs. */
export const useTokenDataStore = create<PushTokens>()((set) => ({
  setToken: (token) => set({ token }),
  setFcmToken: (fcmToken) => set({ fcmToken }),
}));
