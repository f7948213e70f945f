using Desktop;

// Nothing here needs a library, so that also the lack of one is told.
FailureBox.Watch();
return Launch.Run(args);
