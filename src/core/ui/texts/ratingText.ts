/** Stars in words: "4.0", also where the server sends a text or nothing. */
export const ratingText = (rating: unknown) => (Number(rating) || 0).toFixed(1);
