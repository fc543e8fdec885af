/** On a phone, nobody writes in a post with others, and nothing that could help with it is there. */
export const SharedPost = undefined;
