// A page can't keep secrets, so the browser holds them only for as long as the tab is open.
export const getItemAsync = async (key: string) => sessionStorage.getItem(key);
export const setItemAsync = async (key: string, value: string) => sessionStorage.setItem(key, value);
export const deleteItemAsync = async (key: string) => sessionStorage.removeItem(key);
