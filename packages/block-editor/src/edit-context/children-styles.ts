import { createContext } from 'react';

/**
 * The text colour that a container's background requires for blocks without a text colour of their own. It
 * isn't stored as an attribute of these blocks, as a changed block isn't saved letter for letter as it was
 * read.
 */
export const ChildrenStyles = createContext<{ color: string } | undefined>(undefined);
