// The logos of services and the icons for kinds of content, each as the path data of one outline.
export * from './collected';
export * from './drawn';
