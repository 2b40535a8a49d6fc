/** An amount as a number or a text: "US$12.50". */
export const usd = (amount: unknown) => `US$${(Number(amount) || 0).toFixed(2)}`;
