/** What the page scrolls in: the window, or the frame that holds every page of the chat origin. */
export const pageBox = () => document.querySelector('.kovalo-chat-light') ?? document.documentElement;
