// Browsers have no encrypted store, so they keep these values only for as long as the tab is open.
export const getItemAsync = async (key: string) => sessionStorage.getItem(key);
export const setItemAsync = async (key: string, value: string) => sessionStorage.setItem(key, value);
export const deleteItemAsync = async (key: string) => sessionStorage.removeItem(key);
