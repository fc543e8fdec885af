// The marks of services and of kinds of content, each as the path data of one outline.
export * from './collected';
export * from './drawn';
