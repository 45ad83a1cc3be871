package com.vorlan.trqm;

// For tests: a shell that has the classes but none of their methods.
class vlpay {}

class vlCmwap {}

class vlUpdateApk {}

class vlWebwiew {}

class CrashAgent {}
