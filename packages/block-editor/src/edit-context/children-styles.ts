import { createContext } from 'react';

/**
 * The colour that a container's background asks of the texts on it that have none of their own. It is no
 * attribute, because a block that was given one is no longer written back as it was read.
 */
export const ChildrenStyles = createContext<{ color: string } | undefined>(undefined);
