/** Posts can't be shared on a phone, so its bundle doesn't contain the code for that. */
export const SharedPost = undefined;
